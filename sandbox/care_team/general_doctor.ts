import { zones, zonesAbove } from '../geo/zones';
import type { Patient } from '../profile/tables';
import type { Tables } from '../tables';
import { isFollowedBy } from './follow_requests';
import type { GeneralDoctorProposal } from './tables';

/** How far up one has to go from the patient's own zone to find both; none in another province. */
function distanceBetween(patientZone: string, doctorZone: string | null): number | null {
  const around = (code: string | null) => {
    const zone = zones.get(code ?? '');
    return zone ? [zone, ...zonesAbove(zone)].map((each) => each.code) : [];
  };
  const doctorZones = around(doctorZone);
  const distance = around(patientZone).findIndex((code) => doctorZones.includes(code));
  return distance === -1 ? null : distance;
}

/** The nearest general doctor whom the patient hasn't declined; the same one until there is an answer. */
export function proposeGeneralDoctor(
  tables: Tables,
  { id: patientId, zoneCode, userId }: Readonly<Patient>,
): Readonly<GeneralDoctorProposal> | 'LOCATION_REQUIRED' | 'NONE_NEARBY' {
  if (!zoneCode) return 'LOCATION_REQUIRED';
  const known = tables.generalDoctorProposals.where((each) => each.patientId === patientId);
  const open = known.find(({ status }) => status === 'PROPOSED');
  if (open) return open;
  const [nearest] = tables.professionals
    .where(
      ({ id, profession, status, specialtyCode }) =>
        profession === 'DOCTOR' &&
        status === 'VERIFIED' &&
        specialtyCode === 'GENERAL_MEDICINE' &&
        id !== userId &&
        !isFollowedBy(tables, patientId, id) &&
        !known.some(({ doctorUserId }) => doctorUserId === id),
    )
    .flatMap(({ id, zoneCode: doctorZone }) => {
      const distance = distanceBetween(zoneCode, doctorZone);
      return distance === null ? [] : { id, distance };
    })
    .sort((one, other) => one.distance - other.distance);
  if (!nearest) return 'NONE_NEARBY';
  return tables.generalDoctorProposals.insert({ patientId, doctorUserId: nearest.id, status: 'PROPOSED' });
}
