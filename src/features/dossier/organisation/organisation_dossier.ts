import type {
  OrganisationApplicationParams,
  OrganisationApplicationRow,
} from '../../../../contract/dossier/organisation';
import type { JsonMap } from '../../../core/backend/json_map';
import { organisationPayload } from '../filing/organisation_payload';
import { trimmedOrNull } from '../filing/sent_values';
import { asWritten, detailsToSend } from '../frame/file_details';
import { isCareFacilityType, normaliseFacilityType } from '../vocabulary/facility_vocabulary';
import { organisationTypesForKind } from '../wizards/organisation_types';

/** The application of the organisation that stands behind an account of that kind. */
export const applicationOf = (
  applications: readonly OrganisationApplicationRow[],
  accountKind: string,
  organisationId: string | null,
): OrganisationApplicationRow | undefined =>
  applications.find(({ org_id }) => org_id === organisationId) ??
  applications.find(({ type }) =>
    accountKind === 'HOSPITAL'
      ? isCareFacilityType(type)
      : organisationTypesForKind(accountKind).some((offered) => offered === type),
  );

/** Older files name the facility's type in other words, two of which say too little. */
function facilityTypeOf({ facility_type, category }: JsonMap): unknown {
  if (facility_type) return facility_type;
  return category === 'HOSPITAL' || category === 'OTHER' ? undefined : normaliseFacilityType(category);
}

/** The dossier as its form holds it: the details, and beside them what has a place of its own. */
export function organisationValues(
  accountKind: string,
  application: OrganisationApplicationRow | undefined,
): JsonMap {
  const details = application?.details ?? {};
  return {
    ...asWritten(details),
    org_id: application?.org_id,
    facility_type: facilityTypeOf(details),
    org_type: application?.type ?? organisationTypesForKind(accountKind)[0],
    legal_name: application?.legal_name,
    address: application?.address,
    phone: application?.phone,
    registration_number: application?.registration_number,
    zone_code: application?.zone_code,
  };
}

/** Without an id it is a new organisation; `told` are the details that the backend has. */
export function organisationParams(values: JsonMap, told: JsonMap): OrganisationApplicationParams {
  const { org_id, org_type, legal_name, address, phone, registration_number, zone_code, ...details } = values;
  return {
    ...organisationPayload(values),
    p_org: trimmedOrNull(org_id),
    p_details: detailsToSend(details, told),
  };
}
