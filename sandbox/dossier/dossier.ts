import { affiliationProcedures } from './affiliations';
import { applicationDecisions } from './application/decisions';
import { organisationApplicationProcedures } from './application/organisation';
import { professionalApplicationProcedures } from './application/professional';
import { dossierBuckets } from './buckets';
import { seedApplications } from './seeds/applications';
import { seedFacilities } from './seeds/facilities';
import { seedProviders } from './seeds/providers';
import { applicationViews } from './views';

export const dossier = {
  procedures: [professionalApplicationProcedures, organisationApplicationProcedures, affiliationProcedures],
  views: [applicationViews],
  decisions: [applicationDecisions],
  seeds: [seedProviders, seedApplications, seedFacilities],
  buckets: [dossierBuckets],
};
