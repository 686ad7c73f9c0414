import { AuthClient, type EmailOtpType } from '@supabase/auth-js';
import { PostgrestClient } from '@supabase/postgrest-js';
import { StorageClient } from '@supabase/storage-js';
import type { AnswerOf, AppProcedures, ParamsOf } from '../contract/backend';
import type { RestClient } from '../contract/table_reads';
import { seedPassword } from './account/seeds';
import type { Sandbox } from './server';

const apikey = 'test-key';

type Arguments<Name extends keyof AppProcedures> = [ParamsOf<AppProcedures[Name]>] extends [undefined]
  ? []
  : [params: ParamsOf<AppProcedures[Name]>];

/**
 * A device as the sandbox sees it, on a network of its own: the hosted backend's own clients, with storage that can be
 * looked into.
 */
export function newDevice({ url }: Pick<Sandbox, 'url'>) {
  const stored = new Map<string, string>();
  const headers = { apikey, Authorization: `Bearer ${apikey}`, 'x-forwarded-for': crypto.randomUUID() };
  const auth = new AuthClient({
    url: `${url}/backend/auth/v1`,
    headers,
    flowType: 'pkce',
    autoRefreshToken: false,
    storage: {
      getItem: (key) => stored.get(key) ?? null,
      setItem: (key, value) => void stored.set(key, value),
      removeItem: (key) => void stored.delete(key),
    },
  });
  const authorised: typeof fetch = async (input, init) => {
    const { data } = await auth.getSession();
    const sent = new Headers(init?.headers);
    sent.set('apikey', apikey);
    sent.set('authorization', `Bearer ${data.session?.access_token ?? apikey}`);
    return fetch(input, { ...init, headers: sent });
  };
  const rest = new PostgrestClient(`${url}/backend/rest/v1`, { fetch: authorised });

  return {
    auth,
    rest: rest as unknown as RestClient,
    /** For questions that don't compile. */
    anyRest: rest,
    storage: new StorageClient(`${url}/backend/storage/v1`, headers, authorised),
    signIn: (email: string, password = seedPassword) => auth.signInWithPassword({ email, password }),

    /** Opens a mailed link as the application does. */
    openLink(link: string) {
      const { token_hash = '', type } = Object.fromEntries(new URL(link).searchParams);
      return auth.verifyOtp({ token_hash, type: type as EmailOtpType });
    },

    /** Fails with the code of a refusal. */
    async call<Name extends keyof AppProcedures>(name: Name, ...[params]: Arguments<Name>) {
      const { data, error } = await rest.schema('app').rpc(name, params);
      if (error) throw new Error(error.message);
      return data as AnswerOf<AppProcedures[Name]>;
    },

    register: (identifier: string, confirmReplace = false) =>
      rest.schema('app').rpc('register_session', {
        p_device_identifier: identifier,
        p_platform: 'android',
        p_model: null,
        p_os_version: null,
        p_app_version: '0.24.1',
        p_ip_metadata: {},
        p_confirm_replace: confirmReplace,
      }),

    /** A request to the operator's HTTP API. */
    request: (path: string, body: object) =>
      authorised(`${url}/api${path}`, {
        method: 'POST',
        ...(body instanceof Blob
          ? { body }
          : { headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) }),
      }),
  };
}

/** What the authenticator application of a seeded person shows now. */
export async function shownCode({ url }: Pick<Sandbox, 'url'>, account: string): Promise<string> {
  const codes: { account: string; code: string }[] = await (
    await fetch(`${url}/operator/second_factor_codes`)
  ).json();
  return codes.find((each) => each.account === `${account}@tuvela.test`)?.code ?? '';
}

/** A device on which a seeded person has signed in, with her second factor if she has one. */
export async function confirmedDevice(sandbox: Pick<Sandbox, 'url'>, account: string) {
  const device = newDevice(sandbox);
  const { data } = await device.signIn(`${account}@tuvela.test`);
  const factorId = data.user?.factors?.[0]?.id;
  if (factorId)
    await device.auth.mfa.challengeAndVerify({ factorId, code: await shownCode(sandbox, account) });
  return device;
}

/** The device of a seeded person, who is signed in and has the account in use there. */
export async function signedInDevice(sandbox: Sandbox, account: string) {
  const device = await confirmedDevice(sandbox, account);
  await device.register(account);
  return device;
}

/** Takes a decision of the operator's page on the first subject whose label holds the text. */
export async function decide(
  { url }: Sandbox,
  decision: string,
  label: string,
  written: Record<string, string> = {},
): Promise<void> {
  const address = `${url}/operator/${decision}`;
  const subjects: { id: string; label: string }[] = await (await fetch(address)).json();
  const subject = subjects.find((each) => each.label.includes(label))?.id ?? label;
  const reply = await fetch(address, { method: 'POST', body: new URLSearchParams({ ...written, subject }) });
  if (!reply.ok) throw new Error(await reply.text());
}

export async function newestMessage({
  url,
}: Sandbox): Promise<{ to: string; text: string; link: string; code: string }> {
  const [message] = await (await fetch(`${url}/operator/outbox`)).json();
  return { ...message, link: new URL(message.link ?? '', url).href };
}

/** Opens the newest mailed link on some other device. */
export async function confirmAddress(sandbox: Sandbox): Promise<void> {
  const { error } = await newDevice(sandbox).openLink((await newestMessage(sandbox)).link);
  if (error) throw error;
}
