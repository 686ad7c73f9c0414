import { counterProcedures, counterViews } from './counter';
import { myPrescriptionProcedures } from './my_prescriptions';
import { seedOffers } from './offer_seeds';
import { pharmacyOrderProcedures } from './orders';
import { prescribingDecisions, prescribingProcedures, prescribingRequests } from './prescribing';
import { prescriptionListings } from './prescription_listings';
import { seedPrescriptions } from './prescription_seeds';
import { prescriptionViews } from './prescription_views';
import { registryProcedures } from './registry';
import { seedRegistry } from './registry_seeds';
import { shopProcedures } from './shop';
import { seedPharmacy } from './stock_seeds';

export const pharmacy = {
  procedures: [
    registryProcedures,
    prescribingProcedures,
    myPrescriptionProcedures,
    counterProcedures,
    shopProcedures,
    pharmacyOrderProcedures,
  ],
  views: [prescriptionViews, counterViews],
  requests: [prescribingRequests],
  decisions: [prescribingDecisions],
  listings: [prescriptionListings],
  seeds: [seedRegistry, seedPrescriptions, seedPharmacy, seedOffers],
};
