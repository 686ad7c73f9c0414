import type { AppProcedures } from '../contract/backend';
import type { Implementation } from './implementation';
import { accountSecurityProcedures } from './procedures/account_security';
import { accountProcedures } from './procedures/accounts';
import { affiliationProcedures } from './procedures/affiliations';
import { connectProcedures } from './procedures/connect';
import { consultationProcedures } from './procedures/consultations';
import { coverageProcedures } from './procedures/coverage';
import { facilityProcedures } from './procedures/facility';
import { foundationProcedures } from './procedures/foundation';
import { geoProcedures } from './procedures/geo';
import { helpProcedures } from './procedures/help';
import { proDossierProcedures } from './procedures/pro_dossier';
import { profileProcedures } from './procedures/profile';
import { referenceProcedures } from './procedures/reference';
import { shellProcedures } from './procedures/shell';

export const procedures: Implementation<AppProcedures> = {
  ...foundationProcedures,
  ...shellProcedures,
  ...accountProcedures,
  ...accountSecurityProcedures,
  ...profileProcedures,
  ...connectProcedures,
  ...geoProcedures,
  ...helpProcedures,
  ...consultationProcedures,
  ...coverageProcedures,
  ...proDossierProcedures,
  ...facilityProcedures,
  ...affiliationProcedures,
  ...referenceProcedures,
};
