import { type GeoProcedures, zoneLevels } from '../../contract/geo';
import type { Implementation } from '../engine/implementation';
import { isWithin, type Zone, zoneStatus, zones, zonesAbove } from './zones';
import { plainText } from './zones/plain_text';

const pathOf = (zone: Zone): string =>
  zonesAbove(zone)
    .map(({ name }) => name)
    .join(', ');

/** How well a zone answers what was typed, 0 at best; null when it doesn't. */
function rankOf(zone: Zone, wanted: string): number | null {
  const name = plainText(zone.name);
  if (name === wanted) return 0;
  if (name.startsWith(wanted)) return 1;
  if (name.includes(` ${wanted}`)) return 2;
  // "gombe kinshasa"
  const words = `${name} ${plainText(pathOf(zone))}`.split(' ');
  const [first = '', ...others] = wanted.split(' ');
  const isPlaced = others.length > 0 && name.startsWith(first);
  return isPlaced && others.every((word) => words.some((each) => each.startsWith(word))) ? 3 : null;
}

export const geoProcedures: Implementation<GeoProcedures> = {
  /** For everybody: who signs up has to say where she lives. */
  geo_search({ p_q, p_level, p_within, p_limit }) {
    const wanted = plainText(p_q);
    if (wanted === '') return [];
    return [...zones.values()]
      .filter((zone) => !p_level || zone.level === p_level)
      .filter((zone) => !p_within || isWithin(zone.code, p_within))
      .map((zone) => ({ zone, rank: rankOf(zone, wanted) }))
      .filter((hit): hit is { zone: Zone; rank: number } => hit.rank !== null)
      .sort(
        (hit, other) =>
          hit.rank - other.rank ||
          zoneLevels.indexOf(hit.zone.level) - zoneLevels.indexOf(other.zone.level) ||
          hit.zone.name.localeCompare(other.zone.name, 'fr', { numeric: true }),
      )
      .slice(0, p_limit)
      .map(({ zone }) => ({
        code: zone.code,
        name: zone.name,
        path: pathOf(zone) || null,
        status: zoneStatus(zone),
      }));
  },
};
