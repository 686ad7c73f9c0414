import type { FacilityProcedures } from '../../contract/facility';
import type { Implementation } from '../implementation';

export const facilityProcedures: Implementation<FacilityProcedures> = {
  my_organization_applications(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    return tables.organisations
      .where(({ ownerUserId }) => ownerUserId === userId)
      .map((organisation) => ({
        org_id: organisation.id,
        type: organisation.type,
        status: organisation.status,
        zone_code: organisation.zoneCode,
        legal_name: organisation.legalName,
        address: organisation.address,
        phone: organisation.phone,
        registration_number: organisation.registrationNumber,
        details: organisation.details,
      }));
  },
};
