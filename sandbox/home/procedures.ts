import type { ShellProcedures } from '../../contract/home';
import type { Implementation } from '../engine/implementation';

export const shellProcedures: Implementation<ShellProcedures> = {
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

  platform_status(_params, _caller, tables) {
    const [maintenance] = tables.maintenance.all();
    return {
      maintenance: maintenance !== undefined,
      message_fr: maintenance?.messageFr ?? null,
      message_en: maintenance?.messageEn ?? null,
      until: maintenance?.until ?? null,
    };
  },
};
