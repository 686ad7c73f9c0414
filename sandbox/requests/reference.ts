import type { ReferenceRequests } from '../../contract/reference';
import { searchFacilities } from '../facility_search';
import type { Requests } from '../implementation';

export const referenceRequests: Requests<ReferenceRequests> = {
  'GET /reference/facilities?q={q}': ({ parts }, _caller, tables) => searchFacilities(tables, parts.q),
};
