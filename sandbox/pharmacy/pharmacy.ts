import { prescriptionListings } from './prescription_listings';
import { seedPrescriptions } from './prescription_seeds';
import { prescriptionViews } from './prescription_views';

export const pharmacy = {
  views: [prescriptionViews],
  listings: [prescriptionListings],
  seeds: [seedPrescriptions],
};
