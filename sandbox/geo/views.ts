import type { GeoTables } from '../../contract/geo';
import type { Views } from '../engine/implementation';
import { zones } from './zones';

export const geoViews: Views<GeoTables> = {
  geo_zones: () =>
    [...zones.values()].map(({ code, name, level, parentCode }) => ({
      code,
      name,
      level,
      parent_code: parentCode,
    })),
};
