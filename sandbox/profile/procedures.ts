import { canBe } from '../../contract/measurements/measurement_types';
import { isCongolesePhone } from '../../contract/phone';
import { type ProfileProcedures, shortestPerson } from '../../contract/profile';
import { shortestNote } from '../../contract/written_texts';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { zones } from '../geo/zones';
import { toldPhone } from './told_phone';

export const profileProcedures: Implementation<ProfileProcedures> = {
  update_my_personal_info(params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    const { p_phone: phone, p_zone_code: zoneCode, p_height_cm: heightCm } = params;
    if (!isCongolesePhone(phone)) throw new Refusal('PHONE_INVALID');
    const isHeight = heightCm === null || (heightCm >= shortestPerson && canBe('HEIGHT', heightCm, 'cm'));
    if ((zoneCode && !zones.has(zoneCode)) || !isHeight) throw new Refusal('INVALID_PROFILE');
    tables.profiles.update(userId, {
      ...toldPhone(tables.profiles.mustGet(userId), phone),
      nationalityCode: params.p_nationality_code,
    });
    const patient = tables.patients.find((each) => each.userId === userId);
    if (!patient) return null;
    tables.patients.update(patient.id, {
      zoneCode,
      addressDetail: params.p_address_detail || null,
      addressLine: params.p_address_line || null,
      emergencyContact: {
        name: params.p_emergency_name,
        relation: params.p_emergency_relation,
        phone: params.p_emergency_phone,
        address: params.p_emergency_address || null,
      },
      heightCm,
      bloodGroup: patient.bloodGroupVerifiedAt ? patient.bloodGroup : params.p_blood_group,
    });
    return null;
  },

  request_name_change({ p_last, p_middle, p_first, p_reason }, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    const isOpen = tables.nameChangeRequests.find(
      (each) => each.userId === userId && each.status === 'PENDING',
    );
    if (isOpen) throw new Refusal('ALREADY_PENDING', 409);
    if (!p_last.trim() || !p_first.trim() || p_reason.trim().length < shortestNote)
      throw new Refusal('INVALID_NAME');
    tables.nameChangeRequests.insert({
      userId,
      lastName: p_last,
      middleName: p_middle || null,
      firstName: p_first,
      reason: p_reason.trim(),
      status: 'PENDING',
      createdAt: clock.now(),
    });
    return null;
  },
};
