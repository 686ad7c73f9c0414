import type {
  ProfessionalApplicationParams,
  ProfessionalExtrasParams,
} from '../../../../contract/dossier/professional';
import type { JsonMap } from '../../../core/backend/json_map';
import { entriesOf } from '../../../core/form/answer_list';
import { textOf } from '../../../core/form/text_answer';
import type { EducationEntry } from '../career/education_entry';
import { type SpecialtyEntry, specialtiesPayload } from '../career/specialties';
import { affiliationsPayload, type Workplace } from '../career/workplaces';
import { applicationProfession } from '../vocabulary/application_profession';
import { answersUnder, normaliseInternationalPhone, trimmedOrNull } from './sent_values';

const detailNames = [
  'date_of_birth',
  'sex',
  'nationality',
  'phone',
  'phone2',
  'sub_specialty',
  'university',
  'diploma',
  'diploma_year',
  'diploma_level',
  'competences',
  'experience_years',
  'training_institution',
  'maternity_experience',
  'first_aid_training',
  'driving_license_category',
  'driving_license_number',
  'driving_license_expiry',
  'employer',
  'service_function',
  'dispatch_phone',
  'service_area',
  'vehicle_type',
  'vehicle_plate',
  'capabilities',
  'populations',
  'indicative_fee',
  'schedule',
  'schedule_days',
  'quartier',
  'affiliation',
];

export const usualLicensingBody: Record<string, string> = {
  DOCTOR: "Conseil national de l'Ordre des médecins (CNOM)",
  NURSE: 'Ordre national des infirmiers du Congo (ONIC)',
};

function detailsOf(form: JsonMap): JsonMap {
  const details = answersUnder(detailNames, form);
  if (details.phone) details.phone = normaliseInternationalPhone(textOf(details.phone)) ?? details.phone;
  for (const name of ['consultation_modes', 'education']) {
    const list = form[name];
    if (Array.isArray(list) && list.length > 0) details[name] = list;
  }
  return details;
}

/** A professional's answers as the backend takes them. */
export function professionalPayload(form: JsonMap): ProfessionalApplicationParams {
  const profession = applicationProfession(form.kind);
  return {
    p_profession: profession,
    p_license_number: trimmedOrNull(form.license_number),
    p_licensing_body: trimmedOrNull(form.licensing_body) ?? usualLicensingBody[profession] ?? null,
    p_specialty: profession === 'DOCTOR' ? trimmedOrNull(form.specialty) : null,
    p_zone_code: trimmedOrNull(form.zone_code),
    p_languages: Array.isArray(form.languages) ? form.languages.map(textOf) : ['fr'],
    p_details: detailsOf(form),
  };
}

/** What she tells of her career, which is kept apart; null when she tells nothing. */
export function extrasPayload(form: JsonMap): ProfessionalExtrasParams | null {
  const workplaces = entriesOf<Workplace>(form.workplaces);
  const education = entriesOf<EducationEntry>(form.education);
  const specialties = specialtiesPayload(entriesOf<SpecialtyEntry>(form.specialties));
  const start = {
    practice_start_date: trimmedOrNull(form.practice_start_date),
    practice_start_year: typeof form.practice_start_year === 'number' ? form.practice_start_year : null,
  };
  const payload: ProfessionalExtrasParams = {
    ...((start.practice_start_date ?? start.practice_start_year) != null && start),
    ...(workplaces.length > 0 && { affiliations: affiliationsPayload(workplaces) }),
    ...(form.kind === 'DOCTOR' && specialties.length > 0 && { specialties }),
    ...(education.length > 0 && { education }),
  };
  return Object.keys(payload).length > 0 ? payload : null;
}
