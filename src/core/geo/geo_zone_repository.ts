import { type GeoHitRow, type GeoTables, zoneLevels } from '../../../contract/geo';
import { callAppRpc, readBackendClient } from '../backend/backend';
import { fieldsOf, type JsonMap, toJsonMapList } from '../backend/json_map';

/** The parent of the provinces. */
export const countryCode = 'CD';

const deepestChain = 6;
const shortestSearch = 2;
const mostHits = 15;

/** A province, a city, a commune or whatever else has borders in the country. */
export interface GeoZone {
  code: string;
  name: string;
  level: string;
}

export interface GeoHit {
  code: string;
  name: string;
  /** The names of the zones above it. */
  path: string;
  status: string | null;
}

interface Place {
  name: string;
  parentCode: string | null;
}

/** Borders don't change while the application is open, so nothing is read twice. */
const children = new Map<string, Promise<GeoZone[]>>();
const places = new Map<string, Place | null>();

const byName = new Intl.Collator('fr', { numeric: true });

function toGeoZone(row: JsonMap): GeoZone {
  const { requiredText } = fieldsOf<GeoTables['geo_zones']>(row);
  return { code: requiredText('code'), name: requiredText('name'), level: requiredText('level') };
}

async function readChildren(parentCode: string): Promise<GeoZone[]> {
  const { rest } = await readBackendClient();
  const { data, error } = await rest
    .from('geo_zones')
    .select('code, name, level')
    .eq('parent_code', parentCode)
    .in('level', zoneLevels)
    .order('name', { ascending: false, nullsFirst: false });
  if (error) throw error;
  const zones = toJsonMapList(data).map(toGeoZone);
  for (const { code, name } of zones) places.set(code, { name, parentCode });
  return zones.sort((zone, other) => byName.compare(zone.name, other.name));
}

/** Null for a code that no zone has. */
async function placeOf(code: string): Promise<Place | null> {
  const known = places.get(code);
  if (known !== undefined) return known;
  const { rest } = await readBackendClient();
  const { data, error } = await rest
    .from('geo_zones')
    .select('name, parent_code')
    .eq('code', code)
    .maybeSingle();
  if (error) throw error;
  const place = data && { name: data.name, parentCode: data.parent_code };
  places.set(code, place);
  return place;
}

/** The administrative zones of the country. */
export const GeoZoneRepository = {
  /** The zones right below one, from A to Z. */
  childrenOf(parentCode: string): Promise<GeoZone[]> {
    const known = children.get(parentCode);
    if (known) return known;
    const reading = readChildren(parentCode).catch((failure) => {
      children.delete(parentCode);
      throw failure;
    });
    children.set(parentCode, reading);
    return reading;
  },

  /** The codes from the province down to the zone, which comes last. */
  async ancestorCodes(code: string): Promise<string[]> {
    const chain: string[] = [];
    let current: string | null = code;
    while (current != null && current !== countryCode && chain.length < deepestChain) {
      chain.unshift(current);
      current = (await placeOf(current))?.parentCode ?? null;
    }
    return chain;
  },

  nameOf: async (code: string): Promise<string | null> => (await placeOf(code))?.name ?? null,

  /** "Gombe, Kinshasa": the zone and those around it; null for a code that no zone has. */
  async pathOf(code: string): Promise<string | null> {
    const around = await Promise.all((await this.ancestorCodes(code)).reverse().map(placeOf));
    // A list tells the city of Kinshasa from its province; here one name says both.
    const names = around.flatMap((place) => place?.name.replace(/ \(.*\)$/, '') ?? []);
    return [...new Set(names)].join(', ') || null;
  },

  /** The zones whose name begins with or holds a text, the best first; none for a single letter. */
  async search(text: string): Promise<GeoHit[]> {
    const wanted = text.trim();
    if (wanted.length < shortestSearch) return [];
    const answer = await callAppRpc('geo_search', {
      p_q: wanted,
      p_level: null,
      p_within: null,
      p_limit: mostHits,
    });
    return toJsonMapList(answer).map((row) => {
      const { requiredText, text } = fieldsOf<GeoHitRow>(row);
      return {
        code: requiredText('code'),
        name: requiredText('name'),
        path: text('path') ?? '',
        status: text('status'),
      };
    });
  },
};
