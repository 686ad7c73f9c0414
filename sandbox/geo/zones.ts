import type { ZoneLevel } from '../../contract/geo';
import { east } from './zones/east';
import { kasai } from './zones/kasai';
import { kinshasa } from './zones/kinshasa';
import { north } from './zones/north';
import { south } from './zones/south';
import { west } from './zones/west';
import type { ZoneTree } from './zones/zone_tree';

const country = 'CD';

export interface Zone {
  code: string;
  name: string;
  level: ZoneLevel;
  parentCode: string;
}

export const zones = new Map<string, Zone>();

/** Beside the city of Beni lies the territory of Beni; in a list each needs a name of its own. */
function distinctName({ name, level }: ZoneTree, above: ZoneTree | null): string {
  if (level !== 'CITY' && level !== 'TERRITORY') return name;
  const namesakes = above?.inside.filter((zone) => zone.name === name).length ?? 0;
  if (namesakes < 2 && above?.name !== name) return name;
  return `${name} (${level === 'CITY' ? 'ville' : 'territoire'})`;
}

function add(tree: ZoneTree, parentCode: string, above: ZoneTree | null): void {
  const code = tree.code.startsWith(`${country}-`) ? tree.code : `${parentCode}-${tree.code}`;
  if (zones.has(code)) throw new Error(`Two zones have the code ${code}`);
  zones.set(code, { code, name: distinctName(tree, above), level: tree.level, parentCode });
  for (const zone of tree.inside) add(zone, code, tree);
}
for (const province of [kinshasa, ...west, ...north, ...east, ...south, ...kasai]) {
  add(province, country, null);
}

/** The nearest first. */
export function zonesAbove(zone: Zone): Zone[] {
  const parent = zones.get(zone.parentCode);
  return parent ? [parent, ...zonesAbove(parent)] : [];
}

const namesOf = (all: Zone[]): string =>
  all
    .map(({ name }) => name.replace(/ \(.*\)$/, ''))
    .filter((name, index, names) => name !== names[index - 1])
    .join(', ');

/** "Gombe, Kinshasa" */
export function zoneLabel(code: string | null | undefined): string | null {
  const zone = zones.get(code ?? '');
  return zone ? namesOf([zone, ...zonesAbove(zone)]) : null;
}

/** Whether a zone is the other one or lies in it. */
export function isWithin(code: string | null | undefined, outer: string): boolean {
  const zone = zones.get(code ?? '');
  return zone !== undefined && [zone, ...zonesAbove(zone)].some((each) => each.code === outer);
}

/**
 * How sure a zone is: the law names everything down to the communes; sectors and chiefdoms were compared with a
 * second source; neighbourhoods are what people call them.
 */
export function zoneStatus({ level }: Zone): string {
  if (level === 'QUARTIER') return 'TO_CONFIRM';
  return level === 'SECTOR' || level === 'CHEFFERIE' ? 'CROSS_CHECKED' : 'OFFICIAL';
}
