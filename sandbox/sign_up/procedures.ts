import { hasOrganisationType } from '../../contract/account';
import { fullAge } from '../../contract/family';
import type { SignUpProcedures } from '../../contract/sign_up';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { zones } from '../geo/zones';
import { nextRecordNumber } from '../profile/record_number';
import { sexes } from '../profile/tables';
import { toldPhone } from '../profile/told_phone';

export const signUpProcedures: Implementation<SignUpProcedures> = {
  accept_current_legal_documents(_params, caller, { legalAcceptances }, { clock }) {
    const id = caller.mustBeSignedIn();
    const acceptedAt = clock.now();
    if (legalAcceptances.get(id)) legalAcceptances.update(id, { acceptedAt });
    else legalAcceptances.insert({ id, acceptedAt });
    return null;
  },

  create_patient_profile_v2(params, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    const { p_date_of_birth: dateOfBirth, p_zone_code: zoneCode } = params;
    if (!tables.legalAcceptances.get(userId)) throw new Refusal('TERMS_NOT_ACCEPTED');
    if (tables.patients.find((patient) => patient.userId === userId)) {
      throw new Refusal('PATIENT_PROFILE_ALREADY_EXISTS', 409);
    }
    const sex = sexes.find((each) => each === params.p_sex);
    const isComplete = params.p_last_name && params.p_first_name && params.p_emergency_name;
    if (!sex || !isComplete || (zoneCode && !zones.has(zoneCode))) throw new Refusal('INVALID_PROFILE');
    if (clock.ageOf(dateOfBirth) < fullAge) throw new Refusal('MINOR_MUST_BE_DECLARED');

    const profile = tables.profiles.mustGet(userId);
    const fullName = [params.p_last_name, params.p_middle_name, params.p_first_name]
      .filter(Boolean)
      .join(' ');
    const names = {
      lastName: params.p_last_name,
      middleName: params.p_middle_name,
      firstName: params.p_first_name,
    };
    tables.profiles.update(userId, {
      // Patients know a professional by the name that was checked, and an organisation by its own.
      ...(profile.kind === 'PATIENT' && { ...names, fullName }),
      ...(hasOrganisationType(profile.kind) && names),
      ...toldPhone(profile, params.p_phone ?? profile.phone),
      nationalityCode: params.p_nationality_code,
    });
    return tables.patients.insert({
      userId,
      recordNumber: nextRecordNumber(tables),
      fullName,
      dateOfBirth,
      sex,
      zoneCode,
      addressDetail: params.p_address_detail,
      addressLine: params.p_address_line,
      emergencyContact: {
        name: params.p_emergency_name,
        relation: params.p_emergency_relation,
        phone: params.p_emergency_phone,
        address: params.p_emergency_address,
      },
      heightCm: null,
      bloodGroup: null,
      bloodGroupVerifiedAt: null,
      createdAt: clock.now(),
    }).id;
  },
};
