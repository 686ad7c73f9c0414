import { keptByPerson } from '../offline/kept_by_person';

/**
 * A form that is still being filled in, kept so that a reload, an empty battery or a phone short of memory takes
 * nothing from who fills it in. Nobody but its owner ever gets it back.
 */
export function keepForm(storageKey: string) {
  const forms = keptByPerson(storageKey, ({ owner }) => String(owner));
  return { ...forms, save: (owner: string, form: object): Promise<void> => forms.save({ ...form, owner }) };
}

/** Belongs to one visit: there is no account yet. */
export const unfinishedSignUp = keepForm('tuvela.unfinished_sign_up.v1');
/** Belongs to the signed-in person. */
export const unfinishedProfile = keepForm('tuvela.unfinished_profile.v1');
/** The same, while the person fills in an application, or has got it back from the backend. */
export const unfinishedApplication = keepForm('tuvela.unfinished_application.v1');
