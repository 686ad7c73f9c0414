import type { JsonMap } from '../backend/json_map';
import { keptByPerson } from '../offline/kept_by_person';
import type { KeptName } from '../platform/kept_names';
import { joinForms } from './join_forms';

/**
 * A form that is still being filled in, kept so that a reload, an empty battery or a phone short of memory takes
 * nothing from who fills it in. Nobody but its owner ever gets it back.
 */
export function keepForm(storageKey: KeptName) {
  const forms = keptByPerson(storageKey, ({ owner }) => String(owner));
  return { ...forms, save: (owner: string, form: object): Promise<void> => forms.save({ ...form, owner }) };
}

/**
 * The same for a form that its owner may have open in two tabs. Each tab adds what was changed in it, and leaves what
 * the other one has kept since.
 */
export function keepSharedForm(storageKey: KeptName) {
  const forms = keepForm(storageKey);
  /** What this tab has read or kept last, by owner. */
  const known = new Map<string, JsonMap>();
  return {
    ...forms,

    async load(owner: string): Promise<JsonMap | null> {
      const kept = await forms.load(owner);
      known.set(owner, kept ?? {});
      return kept;
    },

    /** Answers what is kept now. */
    async save(owner: string, form: object, isShared = true): Promise<JsonMap> {
      const own: JsonMap = { ...form, owner };
      const before = known.get(owner);
      const kept = before && isShared ? await forms.load(owner) : null;
      const joined = before && kept ? joinForms(before, own, kept) : own;
      await forms.save(owner, joined);
      known.set(owner, own);
      return joined;
    },

    async clear(owner: string): Promise<void> {
      await forms.clear(owner);
      known.set(owner, {});
    },
  };
}

/** Belongs to one visit: there is no account yet. */
export const unfinishedSignUp = keepForm('tuvela.unfinished_sign_up.v1');
/** Belongs to the signed-in person. */
export const unfinishedProfile = keepSharedForm('tuvela.unfinished_profile.v1');
/** The same, while the person fills in an application, or has got it back from the backend. */
export const unfinishedApplication = keepSharedForm('tuvela.unfinished_application.v1');
