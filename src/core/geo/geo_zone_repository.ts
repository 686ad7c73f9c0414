import type { GeoHitRow, GeoTables } from '../../../contract/geo';
import { callAppRpc, readBackendClient } from '../backend/backend';
import { fieldsOf, type JsonMap, toJsonMapList } from '../backend/json_map';

/** The parent of the provinces. */
export const countryCode = 'CD';

const levels = ['PROVINCE', 'CITY', 'TERRITORY', 'COMMUNE', 'SECTOR', 'CHEFFERIE', 'QUARTIER'];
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

/** Borders don't change while the application is open, so nothing is read twice. */
const children = new Map<string, Promise<GeoZone[]>>();
const parents = new Map<string, string | null>();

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
    .in('level', levels)
    .order('name', { ascending: false, nullsFirst: false });
  if (error) throw error;
  const zones = toJsonMapList(data).map(toGeoZone);
  for (const { code } of zones) parents.set(code, parentCode);
  return zones.sort((zone, other) => byName.compare(zone.name, other.name));
}

async function parentOf(code: string): Promise<string | null> {
  const known = parents.get(code);
  if (known !== undefined) return known;
  const { rest } = await readBackendClient();
  const { data, error } = await rest.from('geo_zones').select('parent_code').eq('code', code).maybeSingle();
  if (error) throw error;
  const parent = data?.parent_code ?? null;
  parents.set(code, parent);
  return parent;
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
    while (current !== null && current !== countryCode && chain.length < deepestChain) {
      chain.unshift(current);
      current = await parentOf(current);
    }
    return chain;
  },

  async nameOf(code: string): Promise<string | null> {
    const siblings = await this.childrenOf((await parentOf(code)) ?? countryCode);
    return siblings.find((zone) => zone.code === code)?.name ?? null;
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
