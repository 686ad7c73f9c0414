import type { ProfileTables } from '../../contract/profile';
import type { Views } from '../engine/implementation';

export const profileViews: Views<ProfileTables> = {
  profiles: (caller, tables) =>
    tables.profiles
      .where(({ id }) => id === caller.userId)
      .map(({ id, lastName, middleName, firstName, phone, nationalityCode }) => ({
        id,
        last_name: lastName,
        middle_name: middleName,
        first_name: firstName,
        phone,
        email: tables.users.get(id)?.email ?? null,
        nationality_code: nationalityCode,
      })),

  patients: (caller, tables) =>
    tables.patients
      .where(({ id }) => caller.actsFor(id))
      .map((patient) => ({
        id: patient.id,
        user_id: patient.userId,
        zone_code: patient.zoneCode,
        address_detail: patient.addressDetail,
        address_line: patient.addressLine,
        emergency_contact_name: patient.emergencyContact?.name ?? null,
        emergency_contact_relation: patient.emergencyContact?.relation ?? null,
        emergency_contact_phone: patient.emergencyContact?.phone ?? null,
        emergency_contact_address: patient.emergencyContact?.address ?? null,
        height_cm: patient.heightCm,
        blood_group: patient.bloodGroup,
        blood_group_verified_at: patient.bloodGroupVerifiedAt,
      })),

  name_change_requests: (caller, tables) =>
    tables.nameChangeRequests
      .where(({ userId }) => userId === caller.userId)
      .map(({ userId, status, lastName, middleName, firstName }) => ({
        user_id: userId,
        status,
        last_name: lastName,
        middle_name: middleName,
        first_name: firstName,
      })),
};
