import type { AccountProcedures } from '../../contract/account';
import { departmentsOf } from '../engine/at_work';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { zoneLabel } from '../geo/zones';
import { isResponder, mayPrescribe } from './professions';

type PersonProcedures = Pick<
  AccountProcedures,
  'my_onboarding_state' | 'my_home_summary' | 'my_workspace' | 'set_my_profile_photo'
>;

export const personProcedures: Implementation<PersonProcedures> = {
  my_onboarding_state(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    const profile = tables.profiles.get(userId);
    const patient = tables.patients.find((each) => each.userId === userId);
    const professional = tables.professionals.get(userId);
    const organisation = tables.organisations.find((each) => each.ownerUserId === userId);
    return {
      patient_id: patient?.id ?? null,
      identity_status: profile?.identityStatus ?? null,
      account_kind: profile?.kind ?? null,
      org_id: organisation?.id ?? null,
      org_status: organisation?.status ?? null,
      pro_status: professional?.status ?? null,
      approved: (organisation ?? professional)?.status === 'VERIFIED',
    };
  },

  my_home_summary(_params, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    const profile = tables.profiles.get(userId);
    if (!profile) return null;
    const patient = tables.patients.find((each) => each.userId === userId);
    const professional = tables.professionals.get(userId);
    const organisation = tables.organisations.find((each) => each.ownerUserId === userId);
    const isVerified =
      profile.kind === 'PATIENT'
        ? profile.identityStatus === 'VERIFIED'
        : (organisation ?? professional)?.status === 'VERIFIED';
    return {
      full_name: profile.fullName,
      email: tables.users.get(userId)?.email ?? null,
      phone: profile.phone,
      photo_path: profile.photoPath,
      account_kind: profile.kind,
      verified: isVerified,
      age: patient ? clock.ageOf(patient.dateOfBirth) : null,
      sex: patient?.sex ?? null,
      zone_label: zoneLabel((organisation ?? patient ?? professional)?.zoneCode),
      address_detail: organisation ? null : (patient?.addressDetail ?? null),
      address_line: organisation ? organisation.address : (patient?.addressLine ?? null),
      patient_id: patient?.id ?? null,
    };
  },

  my_workspace(_params, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    const professional = tables.professionals.get(userId);
    return {
      verified_professional: caller.isVerifiedProfessional(),
      mfa_ok: caller.hasSecondFactor,
      roles: professional?.roles ?? [],
      can_prescribe: mayPrescribe(caller, tables),
      eligible_responder: isResponder(tables, userId),
      responder_available: professional?.availableForEmergencies ?? false,
      departments: departmentsOf(world, userId).map((departmentId) => {
        const { name, organisationId } = tables.departments.mustGet(departmentId);
        const orgName = tables.organisations.get(organisationId)?.legalName ?? '';
        return { department_id: departmentId, name, org_name: orgName };
      }),
      organizations: tables.organisations
        .where(({ id }) => caller.worksAt(id))
        .map(({ id, legalName, type, status }) => ({
          org_id: id,
          name: legalName,
          type,
          verified: status === 'VERIFIED',
        })),
    };
  },

  set_my_profile_photo({ p_path: photoPath }, caller, { profiles }, { files }) {
    const userId = caller.mustBeSignedIn();
    if (files.find('profile-photos', photoPath)?.ownerId !== userId) throw new Refusal('PHOTO_NOT_FOUND');
    profiles.update(userId, { photoPath });
    return null;
  },
};
