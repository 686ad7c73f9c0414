import { keptByPerson } from '../../../core/offline/kept_by_person';
import { draftFromJson, draftToJson, type RegistrationDraft } from './registration_draft';

const drafts = keptByPerson('tuvela.registration_draft.v2', ({ email }) => String(email).toLowerCase());

/** What a patient told at sign-up waits on this phone until she has confirmed her address and signs in. */
export const RegistrationDraftStore = {
  save: (draft: RegistrationDraft): Promise<void> => drafts.save({ ...draftToJson(draft) }),

  /** Null when there is none, and when nobody can read it any more. */
  load: async (email: string): Promise<RegistrationDraft | null> =>
    draftFromJson(await drafts.load(email.toLowerCase())),

  clear: (email: string): Promise<void> => drafts.clear(email.toLowerCase()),
};
