export interface GeoProcedures {
  geo_search: { params: GeoSearchParams; answer: GeoHitRow[] | null };
}

export interface GeoSearchParams {
  p_q: string;
  /** Only zones of this level. */
  p_level: string | null;
  /** Only zones below this one. */
  p_within: string | null;
  p_limit: number;
}

export interface GeoHitRow {
  code: string;
  name: string;
  /** The names of the zones above, the nearest first. */
  path: string | null;
  /** "OFFICIAL", "CROSS_CHECKED" or anything less certain. */
  status: string | null;
}

export interface GeoTables {
  geo_zones: { code: string; name: string; level: string; parent_code: string };
}

/** What has borders in the country, from the largest on. */
export const zoneLevels = [
  'PROVINCE',
  'CITY',
  'TERRITORY',
  'COMMUNE',
  'SECTOR',
  'CHEFFERIE',
  'QUARTIER',
] as const;
export type ZoneLevel = (typeof zoneLevels)[number];
