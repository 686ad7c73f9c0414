import type { ReferenceProcedures } from '../../contract/reference';
import { searchFacilities } from '../facility_search';
import type { Implementation } from '../implementation';

export const referenceProcedures: Implementation<ReferenceProcedures> = {
  facility_search({ p_q, p_limit }, caller, tables) {
    caller.mustBeSignedIn();
    return searchFacilities(tables, p_q, p_limit);
  },
};
