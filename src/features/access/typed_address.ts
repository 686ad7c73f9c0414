/**
 * The address on the sign-in page outlives a reload. Others may use this phone too, so it stays no longer than the tab
 * in which it stands anyway.
 */
const name = 'tuvela.typed_address';

export const readTypedAddress = (): string | undefined =>
  globalThis.sessionStorage?.getItem(name) ?? undefined;

export const forgetTypedAddress = (): void => sessionStorage.removeItem(name);

export function keepTypedAddress({ target }: { target: EventTarget | null }): void {
  const { type, value } = target as HTMLInputElement;
  if (type === 'email') sessionStorage.setItem(name, value);
}
