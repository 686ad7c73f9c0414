import type { FacilityProcedures } from '../../contract/facility/facilities';
import type { OrganisationType } from '../account/provider_tables';
import type { Implementation } from '../engine/implementation';

/** Dispatchers and insurers have consoles of their own. */
const withoutConsole: OrganisationType[] = ['AMBULANCE_SERVICE', 'INSURANCE', 'MUTUAL'];

export const facilityProcedures: Implementation<Pick<FacilityProcedures, 'my_managed_facilities'>> = {
  my_managed_facilities(_params, caller, tables) {
    caller.mustBeSignedIn();
    return tables.organisations
      .where(({ id, type }) => !withoutConsole.includes(type) && caller.manages(id))
      .map(({ id, legalName }) => ({ id, name: legalName }));
  },
};
