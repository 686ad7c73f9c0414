import type { ReferenceRequests } from '../../contract/reference';
import type { Requests } from '../engine/implementation';
import { searchFacilities } from './facility_search';

export const referenceRequests: Requests<ReferenceRequests> = {
  'GET /reference/facilities?q={q}': ({ parts }, _caller, tables) => searchFacilities(tables, parts.q),
};
