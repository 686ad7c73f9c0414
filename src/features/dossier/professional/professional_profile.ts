/*
 * Carries a professional's career from the server into the editor's answers and back. The query
 * supplies the extras, careerValues makes answers of them, and careerParams turns the answers into
 * what is sent. In between, withPresentWorkplaces can merge newly read affiliations into answers
 * that are already being edited, taking account of removed_workplaces. Specialties are sent for a
 * doctor only. Refusals are put into words by a table whose order counts: if a message holds
 * several codes, the one listed first decides.
 */
import { queryOptions } from '@tanstack/react-query';
import type { ProfessionalExtras, ProfessionalExtrasParams } from '../../../../contract/dossier/professional';
import { callAppRpc } from '../../../core/backend/backend';
import { type JsonMap, toJsonMapOrNull } from '../../../core/backend/json_map';
import { refusalSentences } from '../../../core/errors/refusal';
import { entriesOf, listOf } from '../../../core/form/answer_list';
import type { Language } from '../../../core/text/language';
import type { EducationEntry } from '../career/education_entry';
import { type SpecialtyEntry, specialtiesPayload } from '../career/specialties';
import { affiliationsPayload, joinWorkplaces, type Workplace } from '../career/workplaces';
import { trimmedOrNull } from '../filing/sent_values';

/** The signed-in professional's career. It is read anew for each editor, which then holds it. */
export const professionalExtrasProvider = (language: Language) =>
  queryOptions({
    queryKey: ['my_professional_extras', language],
    // The endless staleTime keeps a mounted editor's data from being read again by itself, and a
    // gcTime of 0 drops it once nothing uses it, so the next editor starts with a fresh call. The
    // language is part of the key, so each language has its own entry.
    queryFn: async (): Promise<Partial<ProfessionalExtras>> => {
      const extras = await callAppRpc('my_professional_extras', { p_lang: language });
      toJsonMapOrNull(extras);
      // No extras at all become an empty object, which is why the result is Partial and its
      // readers have to supply defaults.
      return extras ?? {};
    },
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
  });

/**
 * Affiliations are called workplaces among the answers, and careerParams turns the name back.
 * Lists that are missing start out empty, while a missing start date or year stays undefined until
 * careerParams sends it as null.
 */
export const careerValues = (extras: Partial<ProfessionalExtras>): JsonMap => ({
  practice_start_date: extras.practice_start_date,
  practice_start_year: extras.practice_start_year,
  workplaces: extras.affiliations ?? [],
  specialties: extras.specialties ?? [],
  education: extras.education ?? [],
});

/** The answers with where she works by now: what others have confirmed or ended since is none of her changes. */
export const withPresentWorkplaces = (
  values: JsonMap,
  { affiliations }: Partial<ProfessionalExtras>,
): JsonMap => ({
  ...values,
  workplaces: joinWorkplaces(
    entriesOf<Workplace>(values.workplaces),
    listOf(values.removed_workplaces),
    affiliations ?? [],
  ),
});

/** All of it, so that what was taken away is gone. Diplomas that have been verified stay without being sent. */
export const careerParams = (profession: unknown, values: JsonMap): ProfessionalExtrasParams => ({
  practice_start_date: trimmedOrNull(values.practice_start_date),
  practice_start_year: typeof values.practice_start_year === 'number' ? values.practice_start_year : null,
  affiliations: affiliationsPayload(entriesOf<Workplace>(values.workplaces)),
  ...(profession === 'DOCTOR' && {
    specialties: specialtiesPayload(entriesOf<SpecialtyEntry>(values.specialties)),
  }),
  education: entriesOf<EducationEntry>(values.education).filter(({ status }) => status !== 'VERIFIED'),
});

/** Why a career couldn't be saved. */
export const professionalProfileErrorMessage = refusalSentences({
  AFFILIATION_REQUIRED: [
    "Indiquez au moins un établissement d'appartenance.",
    'Enter at least one facility.',
  ],
  ONE_PRIMARY_AFFILIATION: ['Choisissez un établissement principal.', 'Choose one main facility.'],
  PRIMARY_SPECIALTY_LOCKED_AFTER_VERIFICATION: [
    'Votre spécialité principale a été vérifiée : pour la changer, contactez le support (nouvelle vérification).',
    'Your main specialty is verified: contact support to change it.',
  ],
  PRACTICE_START_INVALID: [
    "Date de début d'exercice impossible (dans le futur ?).",
    'Invalid practice start date.',
  ],
  DIPLOMA_NOT_FOR_FIELD: [
    'Ce diplôme ne correspond pas à la filière choisie.',
    'This diploma does not match the field.',
  ],
  DIPLOMA_YEAR_INVALID: ['Année du diplôme invalide.', 'Invalid diploma year.'],
  SPECIALTY_REQUIRED: ['Choisissez votre spécialité.', 'Choose your specialty.'],
});
