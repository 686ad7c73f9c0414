import type { JsonMap } from '../backend/json_map';
import { readSecureMap, writeSecureMap } from '../offline/secure_map';
import { deleteSecure } from '../platform/secure_storage';

/**
 * A form that is still being filled in, kept so that a reload, an empty battery or a phone short of memory takes
 * nothing from who fills it in. Nobody but its owner ever gets it back.
 */
export const keepForm = (storageKey: string) => ({
  save: (owner: string, form: object): Promise<void> => writeSecureMap(storageKey, { ...form, owner }),
  async load(owner: string): Promise<JsonMap | null> {
    const form = await readSecureMap(storageKey);
    return form?.owner === owner ? form : null;
  },
  clear: (): Promise<void> => deleteSecure(storageKey),
});

/** Belongs to one visit: there is no account yet. */
export const unfinishedSignUp = keepForm('tuvela.unfinished_sign_up.v1');
/** Belongs to the signed-in person. */
export const unfinishedProfile = keepForm('tuvela.unfinished_profile.v1');
/** The same, while the person fills in an application, or has got it back from the backend. */
export const unfinishedApplication = keepForm('tuvela.unfinished_application.v1');
