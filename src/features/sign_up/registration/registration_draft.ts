import { isMap, type JsonMap } from '../../../core/backend/json_map';
import { dayOf } from '../../../core/form/day_answer';
import { keptByPerson } from '../../../core/offline/kept_by_person';
import { otherNationality } from '../../../core/reference/nationalities';
import { readRegistration } from './registration_questions';

const midnight = (day: string | null): string | null => day && `${day}T00:00:00.000`;

/** A registration in the form in which phones hold it. */
export function draftOf(form: JsonMap): JsonMap {
  const registration = readRegistration(form);
  const { nationalityCode, dateOfBirth, idExpires } = registration;
  return {
    ...registration,
    nationalityCode: nationalityCode === otherNationality ? null : nationalityCode,
    dateOfBirth: midnight(dateOfBirth),
    idExpires: midnight(idExpires),
    accountKind: 'PATIENT',
  };
}

/** The form that such a draft fills in; null when the value isn't one. */
export function formOf(draft: unknown): JsonMap | null {
  if (!isMap(draft)) return null;
  const { termsAccepted, ...texts } = draft;
  if (Object.values(texts).some((value) => typeof value !== 'string' && value !== null)) return null;
  return {
    ...texts,
    nationalityCode: texts.nationalityCode ?? otherNationality,
    dateOfBirth: dayOf(texts.dateOfBirth) || null,
    idExpires: dayOf(texts.idExpires) || null,
    termsAccepted: termsAccepted === true,
  };
}

const drafts = keptByPerson('tuvela.registration_draft.v2', ({ email }) => String(email).toLowerCase());

/** What a patient told at sign-up waits on this phone until she has confirmed her address and signs in. */
export const RegistrationDraftStore = {
  save: (form: JsonMap): Promise<void> => drafts.save(draftOf(form)),

  /** Null when there is none, and when nobody can read it any more. */
  load: async (email: string): Promise<JsonMap | null> => formOf(await drafts.load(email.toLowerCase())),

  clear: (email: string): Promise<void> => drafts.clear(email.toLowerCase()),
};
