import type { FoundationProcedures } from '../../contract/account';
import type { Implementation } from '../engine/implementation';
import { zoneLabel } from '../geo/zones';

const prescribingProfessions = ['DOCTOR'];
const respondingProfessions = ['DOCTOR', 'NURSE', 'MIDWIFE', 'PARAMEDIC'];

export const foundationProcedures: Implementation<FoundationProcedures> = {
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

  my_workspace(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    const professional = tables.professionals.get(userId);
    const profession = professional?.profession ?? '';
    const isVerified = caller.isVerifiedProfessional();
    const affiliations = tables.affiliations.where(
      (affiliation) => affiliation.userId === userId && affiliation.status === 'CONFIRMED',
    );
    return {
      verified_professional: isVerified,
      mfa_ok: caller.hasSecondFactor,
      roles: professional?.roles ?? [],
      can_prescribe: isVerified && prescribingProfessions.includes(profession),
      eligible_responder: isVerified && respondingProfessions.includes(profession),
      responder_available: professional?.availableForEmergencies ?? false,
      departments: tables.departments
        .where((department) => affiliations.some(({ departmentId }) => departmentId === department.id))
        .map(({ id, name, organisationId }) => ({
          department_id: id,
          name,
          org_name: tables.organisations.get(organisationId)?.legalName ?? '',
        })),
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
};
