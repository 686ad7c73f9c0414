import type { Tables } from '../tables';

/** Around Kinshasa; all other provinces are an hour ahead of them. */
const westernProvinces = ['KN', 'BC', 'KG', 'KL', 'MN', 'EQ', 'MO', 'NU', 'SU', 'TU'];

/** How many hours a zone's clocks are ahead of UTC; as in Kinshasa where nobody knows the zone. */
export const hoursAheadIn = (zoneCode: string | null | undefined): number =>
  !zoneCode || westernProvinces.includes(zoneCode.split('-')[1] ?? '') ? 1 : 2;

/** The same where a patient lives; a child, whose record names no zone, lives with whoever represents her. */
export function hoursAheadFor({ patients, guardianships }: Tables, patientId: string): number {
  const own = patients.get(patientId)?.zoneCode;
  if (own) return hoursAheadIn(own);
  const link = guardianships.find((each) => each.patientId === patientId && each.status === 'VERIFIED');
  return hoursAheadIn(link && patients.find(({ userId }) => userId === link.guardianUserId)?.zoneCode);
}

/** What this machine, in whatever zone it stands, writes as the clocks there show the instant. */
export const asShownThere = (instant: string, hoursAhead: number): Date => {
  const at = new Date(instant);
  return new Date(at.getTime() + (hoursAhead * 60 + at.getTimezoneOffset()) * 60_000);
};
