/*
 * Converts a professional's application between the saved row and the flat map its form holds.
 * Going in, the free details are spread first and the answers with a column of their own after
 * them, so a column wins over a detail of the same name. Coming back, those four are picked out by
 * name and whatever remains counts as details.
 */
import type {
  ProfessionalApplicationParams,
  ProfessionalApplicationRow,
} from '../../../../contract/dossier/professional';
import type { JsonMap } from '../../../core/backend/json_map';
import { listOf } from '../../../core/form/answer_list';
import { usualLicensingBody } from '../filing/professional_payload';
import { trimmedOrNull } from '../filing/sent_values';
import { asWritten, detailsToSend } from '../frame/file_details';
import { applicationProfession } from '../vocabulary/application_profession';

/** The file as its form holds it: the professional's details, and beside them what has a place of its own. */
export const professionalFileValues = (role: string, application: ProfessionalApplicationRow): JsonMap => ({
  ...asWritten(application.details ?? {}),
  license_number: application.license_number,
  licensing_body: application.licensing_body ?? usualLicensingBody[applicationProfession(role)],
  zone_code: application.zone_code,
  languages: application.languages ?? ['fr'],
});

/** The specialty is kept with her career, not in the form. */
export function professionalFileParams(
  role: string,
  { license_number, licensing_body, zone_code, languages, ...details }: JsonMap,
  { specialty, details: told }: Pick<ProfessionalApplicationRow, 'specialty' | 'details'>,
): ProfessionalApplicationParams {
  const profession = applicationProfession(role);
  // A new answer with a column of its own must be picked out above as well, or it would land in
  // p_details. The stored details go along so that emptied answers can fall back on them.
  return {
    p_profession: profession,
    p_license_number: trimmedOrNull(license_number),
    p_licensing_body: trimmedOrNull(licensing_body),
    p_specialty: profession === 'DOCTOR' ? (specialty ?? null) : null,
    p_zone_code: trimmedOrNull(zone_code),
    p_languages: listOf(languages),
    p_details: detailsToSend(details, told ?? {}),
  };
}
