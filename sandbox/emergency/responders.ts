import { isResponder } from '../account/professions';
import { isWithin, zones } from '../geo/zones';
import type { Tables } from '../tables';
import type { Emergency, Position } from './tables';

/** How far each wave of alerts reaches, in kilometres. */
export const waveRadii = [5, 15, 50] as const;

const earthRadius = 6371;
const radians = (degrees: number): number => (degrees * Math.PI) / 180;

/** In kilometres, with one decimal. */
export function distanceBetween(one: Position, other: Position): number {
  const north = Math.sin(radians(other.latitude - one.latitude) / 2) ** 2;
  const east = Math.sin(radians(other.longitude - one.longitude) / 2) ** 2;
  const share = north + Math.cos(radians(one.latitude)) * Math.cos(radians(other.latitude)) * east;
  return Math.round(2 * earthRadius * Math.asin(Math.sqrt(share)) * 10) / 10;
}

/** Without both positions it goes by where the two live: the same commune, the same province, everywhere. */
function livesWithin(wave: number, home: string | null, other: string | null): boolean {
  if (wave >= waveRadii.length) return true;
  const zone = zones.get(home ?? '');
  const around = wave === 1 ? zone?.code : zone?.parentCode;
  return around !== undefined && isWithin(other, around);
}

interface Responder {
  userId: string;
  distanceKm: number | null;
}

/** Who is available, near enough for the present wave, and hasn't been asked yet. */
export function findResponders(tables: Tables, emergency: Emergency): Responder[] {
  const { id, wave, position, zoneCode, requesterUserId } = emergency;
  const asked = new Set(
    tables.emergencyAlerts.where((alert) => alert.emergencyId === id).map(({ userId }) => userId),
  );
  // Whoever has signed out hears of nothing, and others would be asked later.
  const isReachable = (id: string) =>
    tables.sessions.find(({ userId, holdsAccount }) => userId === id && holdsAccount) !== undefined;
  return tables.professionals
    .where((each) => each.availableForEmergencies && isResponder(tables, each.id) && isReachable(each.id))
    .filter(({ id: userId }) => userId !== requesterUserId && !asked.has(userId))
    .flatMap(({ id: userId, zoneCode: home }) => {
      const own = tables.responderPositions.get(userId);
      const distanceKm = position && own ? distanceBetween(position, own) : null;
      const isNear =
        distanceKm === null ? livesWithin(wave, zoneCode, home) : distanceKm <= (waveRadii[wave - 1] ?? 0);
      return isNear ? { userId, distanceKm } : [];
    });
}
