import { queryOptions } from '@tanstack/react-query';
import type { CareDoctorRow } from '../../../contract/care_team';
import { callAppRpc } from '../../core/backend/backend';
import { fieldsOf, type JsonMap, toJsonMapList } from '../../core/backend/json_map';
import type { PickLocalized } from '../../core/text/language';

/** A doctor who has accepted to follow the patient. */
export interface CareDoctor {
  memberUserId: string;
  fullName: string;
  careRole: string;
  specialtyFr: string | null;
  specialtyEn: string | null;
  /** In the bucket "profile-photos". */
  photoPath: string | null;
  organization: string | null;
}

function parseCareDoctor(row: JsonMap): CareDoctor {
  const { requiredText, text } = fieldsOf<CareDoctorRow>(row);
  return {
    memberUserId: requiredText('member_user_id'),
    fullName: text('full_name') ?? '',
    careRole: text('care_role') ?? 'GENERAL_DOCTOR',
    specialtyFr: text('specialty_fr'),
    specialtyEn: text('specialty_en'),
    photoPath: text('photo_path'),
    organization: text('organization'),
  };
}

/** The signed-in patient's doctors. */
export const myCareDoctorsProvider = queryOptions({
  queryKey: ['my_care_doctors'],
  queryFn: async () => toJsonMapList(await callAppRpc('my_care_doctors')).map(parseCareDoctor),
});

export function careRoleLabel(pickLocalized: PickLocalized, role: string): string {
  switch (role) {
    case 'GENERAL_DOCTOR':
      return pickLocalized('Médecin généraliste', 'General practitioner');
    case 'PRIVATE_DOCTOR':
      return pickLocalized('Médecin privé', 'Private doctor');
    case 'SPECIALIST':
      return pickLocalized('Spécialiste', 'Specialist');
    case 'HOSPITAL_DOCTOR':
      return pickLocalized('Médecin hospitalier', 'Hospital doctor');
    default:
      return pickLocalized('Professionnel de santé', 'Health professional');
  }
}

/** Whether a doctor follows a patient: nobody else hears by herself of what the patient reports. */
export async function hasDoctor(patientId: string, isSomebodyElse: boolean): Promise<boolean> {
  if (!isSomebodyElse) return ((await callAppRpc('my_care_doctors')) ?? []).length > 0;
  const { team } = await callAppRpc('child_care_overview', { p_patient: patientId });
  return (team ?? []).length > 0;
}
