/** A phone for tests of what waits on it. They put this file in the place of each one that the phone itself is behind. */
export const phone = {
  stored: new Map<string, string>(),
  isFull: false,
  isOffline: false,
  user: 'anna',
  token: '',
};

export const readSecure = async (name: string) => phone.stored.get(name) ?? null;

export async function changeSecure(name: string, next: (text: string | null) => Promise<string>) {
  const changed = await next(await readSecure(name));
  if (phone.isFull) {
    const { AppError } = await import('../errors/app_error');
    throw new AppError('phoneFull', null);
  }
  phone.stored.set(name, changed);
}

export const readPreference = (name: string) => phone.stored.get(name) ?? null;
export const writePreference = (name: string, value: string) => phone.stored.set(name, value);

export const isOffline = () => phone.isOffline;

export const oneAtATime = (_name: string, work: (replaced: AbortSignal) => Promise<unknown>) => () =>
  work(new AbortController().signal);

export const userIdOrNull = () => phone.user;
export const signedInUserId = userIdOrNull;
export const mustStillBe = () => {};
export const mustBeNobodyElse = () => {};
export const readStoredSession = () => ({ access_token: phone.token });
