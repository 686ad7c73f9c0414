import { hasOrganisationType, OrganisationTypeByKind } from '../../../../contract/account';
import type { OrganisationType } from '../../../../contract/dossier/organisation';
import type { JsonMap } from '../../../core/backend/json_map';
import { facilityTypeCategory, normaliseFacilityType } from '../vocabulary/facility_vocabulary';

const severalTypes: Record<string, OrganisationType[]> = {
  LABORATORY: ['LABORATORY', 'IMAGING_CENTER'],
  INSURANCE: ['INSURANCE', 'MUTUAL'],
};

const ownType = (accountKind: string): OrganisationType =>
  hasOrganisationType(accountKind) ? OrganisationTypeByKind[accountKind] : 'HOSPITAL';

/** Which types of organisation can stand behind an account, the usual one first. */
export const organisationTypesForKind = (accountKind: string): OrganisationType[] =>
  severalTypes[accountKind] ?? [ownType(accountKind)];

/** The answers with a type that fits the account. A hospital's follows from what kind of facility it is. */
export function normaliseOrganisationForm(accountKind: string, entered: JsonMap): JsonMap {
  const form: JsonMap = { org_type: ownType(accountKind), ...entered, kind: accountKind };
  if (accountKind !== 'HOSPITAL') {
    const offered = organisationTypesForKind(accountKind);
    return offered.some((type) => type === form.org_type) ? form : { ...form, org_type: offered[0] };
  }
  const facilityType = form.facility_type ? null : normaliseFacilityType(form.category);
  if (!facilityType) return form;
  return {
    ...form,
    facility_type: facilityType,
    org_type: facilityTypeCategory(facilityType) ?? form.org_type,
  };
}
