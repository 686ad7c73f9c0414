import { hideName } from '../platform/hidden_names';
import { readPreference, writePreference } from '../state/preferences';

const kept = 'tuvela.signed_up_here';

const hidden = (address: string) => hideName(address.trim().toLowerCase());

/** The addresses that were signed up with on this phone, as `hideName` writes them. */
const readAddresses = (): string[] => readPreference(kept)?.split(' ') ?? [];

async function changeAddresses(address: string, isHers: boolean): Promise<void> {
  const own = await hidden(address);
  const others = readAddresses().filter((each) => each !== own);
  writePreference(kept, (isHers ? [...others, own] : others).join(' '));
}

/** From now on the link that confirms this address also signs in who opens it here. */
export const noteSignUpHere = (address: string): Promise<void> => changeAddresses(address, true);

/** It was mistyped: whoever reads that mailbox could send her the link, and she would write into an account of theirs. */
export const forgetSignUpHere = (address: string): Promise<void> => changeAddresses(address, false);

/** Where the browser keeps nothing, she signs in with her password. */
export const hasSignedUpHere = (address: string): Promise<boolean> =>
  hidden(address).then(
    (own) => readAddresses().includes(own),
    () => false,
  );
