import type { IdentityStatus } from '../../../contract/account';
import type {
  ProfessionalApplicationProcedures,
  ProfessionalApplicationRow,
} from '../../../contract/dossier/professional';
import { isOpenForChanges } from '../../../contract/dossier/verification';
import { isCongolesePhone } from '../../../contract/phone';
import type { Implementation } from '../../engine/implementation';
import { Refusal } from '../../engine/refusal';
import { toldPhone } from '../../profile/told_phone';
import type { Tables } from '../../tables';
import { careerRow, saveCareer } from '../careers';
import { areDocumentsComplete, documentRows, receiveDocument } from '../documents/received_documents';
import { wantedOfProfessional } from '../documents/wanted_documents';
import { missingOfProfessional } from './missing_fields';
import { isInReview } from './status';

/** With these a valid identity document is there, or on its way. */
const provenIdentities: (IdentityStatus | undefined)[] = ['SUBMITTED', 'VERIFIED', 'TO_CONFIRM'];

const notYetSaved: ProfessionalApplicationRow = {
  exists: false,
  status: null,
  rejection_reason: null,
  license_number: null,
  licensing_body: null,
  specialty: null,
  zone_code: null,
  languages: null,
  details: null,
  documents: null,
};

/** A number that was proved stays hers, whatever the application tells. */
function takeOverPhone({ profiles }: Tables, id: string, { phone }: Readonly<Record<string, unknown>>): void {
  const profile = profiles.mustGet(id);
  if (profile.phoneVerifiedAt || !isCongolesePhone(String(phone))) return;
  profiles.update(id, toldPhone(profile, String(phone)));
}

/** On which days, at what times and in which ways she consults. */
const toldTimes = ({ schedule_days, schedule, consultation_modes }: Readonly<Record<string, unknown>>) =>
  JSON.stringify([schedule_days, schedule, consultation_modes]);

/** From then on patients can ask for the times that the application tells. */
function dropPublishedWeek({ consultationPeriods }: Tables, id: string): void {
  for (const period of consultationPeriods.where(({ userId }) => userId === id)) {
    consultationPeriods.remove(period.id);
  }
}

export const professionalApplicationProcedures: Implementation<ProfessionalApplicationProcedures> = {
  my_professional_application(_params, caller, tables, world) {
    const professional = tables.professionals.get(caller.mustBeSignedIn());
    if (!professional) return notYetSaved;
    return {
      exists: true,
      status: professional.status,
      rejection_reason: professional.rejectionReason,
      license_number: professional.licenseNumber,
      licensing_body: professional.licensingBody,
      specialty: professional.specialtyCode,
      zone_code: professional.zoneCode,
      languages: professional.languages,
      details: professional.details,
      documents: documentRows(world, professional.id, wantedOfProfessional(tables, professional)),
    };
  },

  save_professional_application(params, caller, tables, { clock }) {
    const id = caller.mustBeSignedIn();
    const before = tables.professionals.get(id);
    if (!before && !tables.legalAcceptances.get(id)) throw new Refusal('TERMS_NOT_ACCEPTED');
    const saved = {
      zoneCode: params.p_zone_code,
      languages: params.p_languages,
      details: params.p_details,
    };
    const registration = {
      profession: params.p_profession,
      licenseNumber: params.p_license_number,
      licensingBody: params.p_licensing_body,
      specialtyCode: params.p_specialty,
    };
    if (before && toldTimes(before.details) !== toldTimes(saved.details)) dropPublishedWeek(tables, id);
    const professional = before
      ? // What has been sent for verification stays as it was checked.
        tables.professionals.update(id, { ...saved, ...(isOpenForChanges(before.status) && registration) })
      : tables.professionals.insert({
          id,
          ...saved,
          ...registration,
          status: 'PENDING',
          rejectionReason: null,
          roles: [],
          availableForEmergencies: false,
          createdAt: clock.now(),
        });
    takeOverPhone(tables, id, saved.details);
    return { missing: missingOfProfessional(tables, professional) };
  },

  submit_professional_credential(params, caller, tables, world) {
    const professional = tables.professionals.mustGet(caller.mustBeSignedIn());
    receiveDocument(world, professional.id, wantedOfProfessional(tables, professional), params);
    return null;
  },

  submit_professional_application(_params, caller, tables, world) {
    const id = caller.mustBeSignedIn();
    const professional = tables.professionals.get(id);
    if (!professional) return { ok: false, reason: 'APPLICATION_NOT_STARTED' };
    if (isInReview(professional.status)) return { ok: true };
    caller.must(isOpenForChanges(professional.status));
    const missing = missingOfProfessional(tables, professional);
    if (missing.length > 0) return { ok: false, reason: 'FIELDS_MISSING', missing };
    if (!provenIdentities.includes(tables.profiles.get(id)?.identityStatus)) {
      return { ok: false, reason: 'IDENTITY_DOCUMENT_REQUIRED' };
    }
    if (!areDocumentsComplete(world, id, wantedOfProfessional(tables, professional))) {
      return { ok: false, reason: 'DOCUMENTS_MISSING' };
    }
    tables.professionals.update(id, { status: 'DOCUMENTS_SUBMITTED', rejectionReason: null });
    return { ok: true };
  },

  my_professional_extras({ p_lang }, caller, tables) {
    const professional = tables.professionals.get(caller.mustBeSignedIn());
    return professional ? careerRow(tables, professional, p_lang) : null;
  },

  save_professional_extras({ p }, caller, tables, world) {
    const id = caller.mustBeSignedIn();
    saveCareer(world, tables.professionals.mustGet(id), p);
    return careerRow(tables, tables.professionals.mustGet(id), tables.profiles.get(id)?.locale ?? 'fr');
  },
};
