import { versionWithCodes } from './auth/auth_failure';
import type { World } from './world';

/** How a hosted backend can be ill, with the words of the operator's page. */
export const illnesses = {
  busy: 'The database is busy (503)',
  slow_statements: 'Statements take too long (500)',
  slow_renewals: 'Sessions are renewed slowly',
  too_many_requests: 'Too many requests (429)',
  gateway_page: 'Something on the way answers with a page (502)',
  ended_sessions: 'Sessions have reached their longest duration',
  no_mails: 'All mails of this hour are used up',
  no_mail_server: 'The mail server refuses every mail',
};

export interface Illness {
  name: string;
  /** How long an answer takes where it takes long. */
  seconds: number;
  /** In milliseconds since 1970. */
  endsAt: number;
}

const refuse = (status: number, refusal: object) => () => Response.json(refusal, { status });

const page = () =>
  new Response('<html><title>502 Bad Gateway</title><h1>502 Bad Gateway</h1></html>', {
    status: 502,
    headers: { 'content-type': 'text/html' },
  });

const unableToAsk = {
  code: 'PGRST002',
  message: 'Could not query the database for the schema cache. Retrying.',
};
/** As the authentication service itself answers; its client reads the code only where the version stands. */
const refuseAuth = (status: number, code: string, message: string) => () =>
  Response.json({ code, message }, { status, headers: { 'x-supabase-api-version': versionWithCodes } });

/** By illness and service, or by "renewal" alone. A service that isn't listed stays well. */
const symptoms: Record<string, Record<string, () => Response>> = {
  busy: {
    rest: refuse(503, unableToAsk),
    auth: refuseAuth(
      504,
      'request_timeout',
      'Processing this request timed out, please retry after a moment.',
    ),
    storage: () => new Response('The connection to the database timed out', { status: 544 }),
    api: refuse(503, {}),
  },
  slow_statements: {
    rest: refuse(500, { code: '57014', message: 'canceling statement due to statement timeout' }),
  },
  too_many_requests: {
    rest: refuse(429, { message: 'API rate limit exceeded' }),
    auth: refuseAuth(429, 'over_request_rate_limit', 'Request rate limit reached'),
    storage: refuse(429, { message: 'API rate limit exceeded' }),
    api: refuse(429, {}),
  },
  ended_sessions: { renewal: refuseAuth(400, 'session_expired', 'Invalid Refresh Token: Session Expired') },
  gateway_page: { rest: page, auth: page, storage: page, api: page },
};

/** What an ill backend answers to a request, after the time that it takes; null where it answers as always. */
export async function symptomFor(address: string, { illness }: World): Promise<Response | null> {
  if (!illness || illness.endsAt < Date.now()) return null;
  const { name, seconds } = illness;
  const service = /^\/(?:backend\/)?(\w+)\//.exec(new URL(address).pathname)?.[1] ?? '';
  const isRenewal = address.endsWith('grant_type=refresh_token');
  const isSlow =
    (name === 'slow_renewals' && isRenewal) || (name === 'slow_statements' && service === 'rest');
  if (isSlow) await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
  const shown = symptoms[name] ?? {};
  return ((isRenewal && shown.renewal) || shown[service])?.() ?? null;
}
