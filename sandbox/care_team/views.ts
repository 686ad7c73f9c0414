import type { CareTeamTables } from '../../contract/care_team';
import type { Views } from '../engine/implementation';
import { specialties } from '../reference/specialties';

export const careTeamViews: Views<CareTeamTables> = {
  doctor_directory: (caller, { professionals, profiles }) =>
    caller.userId === null
      ? []
      : professionals
          .where(({ profession, status }) => profession === 'DOCTOR' && status === 'VERIFIED')
          .flatMap(({ id, specialtyCode }) => {
            const profile = profiles.get(id);
            if (profile?.status !== 'ACTIVE') return [];
            return {
              doctor_id: id,
              full_name: profile.fullName,
              specialty_fr: specialties.get(specialtyCode ?? '')?.fr ?? null,
              accepting_patients: true,
            };
          }),
};
