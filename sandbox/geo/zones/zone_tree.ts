import type { ZoneLevel } from '../../../contract/geo';
import { plainText } from './plain_text';

/** A zone with those inside it. */
export interface ZoneTree {
  name: string;
  level: ZoneLevel;
  /** What its code adds to the one above, or the whole code when it begins with the country's. */
  code: string;
  inside: ZoneTree[];
}

/** Reads "Bashu, Watalinga". */
const zonesOf = (level: ZoneLevel, names = '', neighbourhoods: Record<string, string> = {}): ZoneTree[] =>
  names
    .split(',')
    .map((name) => name.trim())
    .filter(Boolean)
    .map((name) => ({
      name,
      level,
      code: plainText(name).toUpperCase().replaceAll(' ', '_'),
      inside: zonesOf('QUARTIER', neighbourhoods[name]),
    }));

export const province = (code: string, name: string, ...inside: ZoneTree[]): ZoneTree => ({
  name,
  level: 'PROVINCE',
  code,
  inside,
});

/** A city with its communes, and the neighbourhoods of some of them. */
export const city = (
  code: string,
  name: string,
  communes?: string,
  neighbourhoods?: Record<string, string>,
): ZoneTree => ({ name, level: 'CITY', code, inside: zonesOf('COMMUNE', communes, neighbourhoods) });

export const territory = (
  code: string,
  name: string,
  { sectors, chiefdoms }: { sectors?: string; chiefdoms?: string } = {},
): ZoneTree => ({
  name,
  level: 'TERRITORY',
  code,
  inside: [...zonesOf('SECTOR', sectors), ...zonesOf('CHEFFERIE', chiefdoms)],
});

/** A commune whose code stands right below its province's. */
export const commune = (code: string, name: string, neighbourhoods?: string): ZoneTree => ({
  name,
  level: 'COMMUNE',
  code,
  inside: zonesOf('QUARTIER', neighbourhoods),
});
