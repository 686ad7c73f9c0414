import type { VerificationStatus } from '../../contract/dossier/verification';
import type { FacilityRow } from '../../contract/reference';
import { zones, zonesAbove } from '../geo/zones';
import { plainText } from '../geo/zones/plain_text';
import type { Tables } from '../tables';

const largestAnswer = 20;

/** Those that haven't applied yet, or may no longer work. */
const hidden: VerificationStatus[] = ['PENDING', 'REJECTED', 'SUSPENDED', 'REVOKED'];

export function cityOf(zoneCode: string | null): string | null {
  const zone = zones.get(zoneCode ?? '');
  const city =
    zone && [zone, ...zonesAbove(zone)].find(({ level }) => level === 'CITY' || level === 'TERRITORY');
  return city?.name.replace(/ \(.*\)$/, '') ?? null;
}

/** The places where professionals work, by words of their name or city. */
export function searchFacilities(tables: Tables, text: string, limit = largestAnswer): FacilityRow[] {
  const words = plainText(text).split(' ').filter(Boolean);
  return tables.organisations
    .where(({ type, status }) => type !== 'INSURANCE' && type !== 'MUTUAL' && !hidden.includes(status))
    .map(({ id, legalName, type, zoneCode, status }) => ({
      id,
      name: legalName,
      type,
      city: cityOf(zoneCode),
      verified: status === 'VERIFIED',
    }))
    .filter(({ name, city }) => words.every((word) => plainText(`${name} ${city}`).includes(word)))
    .slice(0, Math.min(limit, largestAnswer));
}
