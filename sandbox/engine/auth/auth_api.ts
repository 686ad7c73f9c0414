import { readJson } from '../read_json';
import { RestError } from '../rest/rest_error';
import { atomically } from '../table';
import type { World } from '../world';
import { type Asked, codeChallengeOf, emailOf, landingOf, signedIn, text } from './asked';
import { AuthFailure, versionWithCodes } from './auth_failure';
import { challengeFactor, enrolFactor, removeFactor, verifyFactor } from './factors';
import { mailRecovery, openLink, resendMail, verifyProof } from './mail_links';
import { signIn } from './sign_in';
import { spendSignIn, spendTry } from './sign_in_budget';
import { signUp } from './sign_up';
import { userAnswer } from './user_answer';
import { signOut, updateUser } from './user_changes';

const answers: [line: RegExp, answer: (asked: Asked, factorId: string) => object][] = [
  [/^POST signup$/, newAccount],
  [/^POST token$/, signIn],
  [/^GET verify$/, openLink],
  [/^POST verify$/, verifyProof],
  [/^POST resend$/, resendMail],
  [/^POST recover$/, mailRecovery],
  [/^GET user$/, (asked) => userAnswer(asked.world.tables, signedIn(asked).user)],
  [/^PUT user$/, updateUser],
  [/^POST logout$/, signOut],
  [/^POST factors$/, newFactor],
  [/^POST factors\/([^/]+)\/challenge$/, (asked, factorId) => challengeFactor(signedIn(asked), factorId)],
  [
    /^POST factors\/([^/]+)\/verify$/,
    (asked, factorId) => {
      spendSignIn(asked.request, asked.world);
      spendTry(factorId, asked.world);
      return verifyFactor(signedIn(asked), factorId, text(asked.body.challenge_id), text(asked.body.code));
    },
  ],
  [/^DELETE factors\/([^/]+)$/, (asked, factorId) => removeFactor(signedIn(asked), factorId)],
];

function newAccount(asked: Asked): object {
  spendSignIn(asked.request, asked.world);
  const { data } = asked.body;
  return signUp(asked.world, {
    email: emailOf(asked),
    password: text(asked.body.password),
    metadata: typeof data === 'object' ? { ...data } : {},
    codeChallenge: codeChallengeOf(asked),
    landing: landingOf(asked),
  });
}

function newFactor(asked: Asked): object {
  const { factor_type: type, friendly_name: friendlyName } = asked.body;
  return enrolFactor(signedIn(asked), { type: text(type), friendlyName: text(friendlyName) });
}

async function bodyOf(request: Request): Promise<Record<string, unknown>> {
  const body = await request.text();
  try {
    const value: unknown = body === '' ? {} : readJson(body);
    if (typeof value === 'object' && value !== null) return { ...value };
  } catch {}
  throw new AuthFailure(400, 'bad_json', 'Could not parse request body as JSON');
}

/** The authentication service, below its path. */
export async function answerAuth(request: Request, path: string, world: World): Promise<Response> {
  const { searchParams: query } = new URL(request.url);
  try {
    for (const [line, answer] of answers) {
      const match = line.exec(`${request.method} ${path}`);
      if (!match) continue;
      const asked = { world, request, query, body: await bodyOf(request) };
      // When no mail can be sent, no account remains either.
      const reply = atomically(() => answer(asked, match[1] ?? ''));
      return reply instanceof Response ? reply : Response.json(reply);
    }
    throw new AuthFailure(404, 'not_found', 'Not found');
  } catch (failure) {
    // An identifier that can't be one; a fault of the backend would be tried again for ever.
    const refusal =
      failure instanceof RestError ? new AuthFailure(400, 'validation_failed', failure.message) : failure;
    if (!(refusal instanceof AuthFailure)) throw failure;
    return errorResponse(refusal, request.headers.get('x-supabase-api-version') ?? '');
  }
}

function errorResponse({ status, code, message, details }: AuthFailure, version: string): Response {
  if (version < versionWithCodes) {
    return Response.json({ code: status, error_code: code, msg: message, ...details }, { status });
  }
  const headers = { 'x-supabase-api-version': versionWithCodes };
  return Response.json({ code, message, ...details }, { status, headers });
}
