import type { ReferenceProcedures } from '../../contract/reference';
import type { Implementation } from '../engine/implementation';
import { searchFacilities } from './facility_search';

export const referenceProcedures: Implementation<ReferenceProcedures> = {
  facility_search({ p_q, p_limit }, caller, tables) {
    caller.mustBeSignedIn();
    return searchFacilities(tables, p_q, p_limit);
  },
};
