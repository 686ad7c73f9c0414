import { myPrescriptionProcedures } from './my_prescriptions';
import { seedOffers } from './offer_seeds';
import { prescribingDecisions, prescribingProcedures, prescribingRequests } from './prescribing';
import { prescriptionListings } from './prescription_listings';
import { seedPrescriptions } from './prescription_seeds';
import { prescriptionViews } from './prescription_views';
import { registryProcedures } from './registry';
import { seedRegistry } from './registry_seeds';

export const pharmacy = {
  procedures: [registryProcedures, prescribingProcedures, myPrescriptionProcedures],
  views: [prescriptionViews],
  requests: [prescribingRequests],
  decisions: [prescribingDecisions],
  listings: [prescriptionListings],
  seeds: [seedRegistry, seedPrescriptions, seedOffers],
};
