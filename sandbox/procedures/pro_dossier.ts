import type { ProDossierProcedures } from '../../contract/pro_dossier';
import type { Implementation } from '../implementation';

export const proDossierProcedures: Implementation<ProDossierProcedures> = {
  my_professional_application(_params, caller, tables) {
    const professional = tables.professionals.get(caller.mustBeSignedIn());
    if (!professional) return { exists: false };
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
    };
  },
};
