import { hideName } from '../platform/hidden_names';
import { readPreference, writePreference } from '../state/preferences';

const kept = 'tuvela.signed_up_here';

const hidden = (address: string) => hideName(address.trim().toLowerCase());

/** The addresses that were signed up with on this phone, as `hideName` writes them. */
const readAddresses = (): string[] => readPreference(kept)?.split(' ') ?? [];

/** From now on the link that confirms this address also signs in who opens it here. */
export async function noteSignUpHere(address: string): Promise<void> {
  const own = await hidden(address);
  writePreference(kept, [...new Set([...readAddresses(), own])].join(' '));
}

/** Where the browser keeps nothing, she signs in with her password. */
export const hasSignedUpHere = (address: string): Promise<boolean> =>
  hidden(address).then(
    (own) => readAddresses().includes(own),
    () => false,
  );
