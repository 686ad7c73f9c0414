import { readSecureMap, writeSecureMap } from '../../../core/offline/secure_map';
import { deleteSecure } from '../../../core/platform/secure_storage';
import { draftFromJson, draftToJson, type RegistrationDraft } from './registration_draft';

const storageKey = 'tuvela.registration_draft.v2';

/** What a patient told at sign-up waits on this phone until she has confirmed her address and signs in. */
export const RegistrationDraftStore = {
  save: (draft: RegistrationDraft): Promise<void> => writeSecureMap(storageKey, draftToJson(draft)),

  /** Null when there is none, and when nobody can read it any more. */
  load: async (): Promise<RegistrationDraft | null> => draftFromJson(await readSecureMap(storageKey)),

  clear: (): Promise<void> => deleteSecure(storageKey),
};
