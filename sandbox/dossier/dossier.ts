import { affiliationProcedures } from './affiliations';
import { dossierBuckets } from './buckets';
import { applicationDecisions } from './decisions';
import { seedFacilities } from './facility_seeds';
import { organisationApplicationProcedures } from './organisation';
import { professionalApplicationProcedures } from './professional';
import { seedProviders } from './provider_seeds';
import { seedApplications } from './seeds';
import { applicationViews } from './views';

export const dossier = {
  procedures: [professionalApplicationProcedures, organisationApplicationProcedures, affiliationProcedures],
  views: [applicationViews],
  decisions: [applicationDecisions],
  seeds: [seedProviders, seedApplications, seedFacilities],
  buckets: [dossierBuckets],
};
