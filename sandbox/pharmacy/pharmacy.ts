import { counterProcedures, counterViews } from './counter';
import { keepDosesCurrent } from './doses';
import { myMedicineProcedures, myMedicineViews } from './my_medicines';
import { myPrescriptionProcedures } from './my_prescriptions';
import { seedOffers } from './offer_seeds';
import { endOldOrders, pharmacyOrderDecisions, pharmacyOrderProcedures } from './orders';
import { prescribingDecisions, prescribingProcedures, prescribingRequests } from './prescribing';
import { prescriptionListings } from './prescription_listings';
import { seedPrescriptions } from './prescription_seeds';
import { prescriptionViews } from './prescription_views';
import { registryProcedures } from './registry';
import { seedRegistry } from './registry_seeds';
import { shopProcedures } from './shop';
import { seedPharmacy } from './stock_seeds';
import { stoppedTreatmentDecisions } from './stopped_treatments';
import { substitutionDecisions } from './substitutions';
import { supplyDecisions } from './supply_decisions';
import { seedTreatments } from './treatment_seeds';

export const pharmacy = {
  routines: [keepDosesCurrent, endOldOrders],
  procedures: [
    registryProcedures,
    prescribingProcedures,
    myPrescriptionProcedures,
    myMedicineProcedures,
    counterProcedures,
    shopProcedures,
    pharmacyOrderProcedures,
  ],
  views: [prescriptionViews, myMedicineViews, counterViews],
  requests: [prescribingRequests],
  decisions: [
    pharmacyOrderDecisions,
    prescribingDecisions,
    substitutionDecisions,
    stoppedTreatmentDecisions,
    supplyDecisions,
  ],
  listings: [prescriptionListings],
  seeds: [seedRegistry, seedPrescriptions, seedPharmacy, seedOffers, seedTreatments],
};
