import type { OrganisationType } from '../../../../contract/dossier/organisation';
import type { JsonMap } from '../../../core/backend/json_map';
import type { FormItem } from '../../../core/form/form_item';
import { isCareFacilityType } from '../vocabulary/facility_vocabulary';

type Condition = (values: JsonMap) => boolean;

/** Items that are only asked while the condition holds. */
export const askedIf = (when: Condition, items: FormItem[]): FormItem[] =>
  items.map((item) => ({ ...item, when }));

/** Whether an organisation of one of the types stands in the form. */
export const isOfType =
  (...types: OrganisationType[]): Condition =>
  ({ org_type }) =>
    types.some((type) => type === org_type);

export const isLaboratory = isOfType('LABORATORY', 'IMAGING_CENTER');
export const isInsurer = isOfType('INSURANCE', 'MUTUAL');
export const isCareFacility: Condition = ({ org_type }) => isCareFacilityType(org_type);
