import type { AppProcedures } from '../contract/backend';
import { accountSecurityProcedures } from './access/account_security';
import { accountProcedures } from './access/procedures';
import { foundationProcedures } from './account/procedures';
import { facilityProcedures } from './application/organisation';
import { proDossierProcedures } from './application/professional';
import { consultationProcedures } from './care_team/procedures';
import { connectProcedures } from './connect/notifications';
import type { Implementation } from './engine/implementation';
import { geoProcedures } from './geo/procedures';
import { helpProcedures } from './help/procedures';
import { shellProcedures } from './home/procedures';
import { coverageProcedures } from './payments/procedures';
import { affiliationProcedures } from './pro_dossier/procedures';
import { referenceProcedures } from './reference/procedures';
import { profileProcedures } from './sign_up/procedures';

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
