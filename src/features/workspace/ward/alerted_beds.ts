import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { isNewbornOf } from '../../../core/account/authorised_patients';
import type { WardInpatient } from './ward_board';

/**
 * Beds with an open alert come first, the gravest on top; the others stay in their order. A newborn lies with the mother
 * and has no row.
 */
export function alertedBeds(inpatients: readonly WardInpatient[], alerts: readonly ClinicalAlertRow[]) {
  const beds = inpatients.map((inpatient) => ({
    inpatient,
    alert: alerts.find(({ patient_id }) => patient_id === inpatient.patientId),
    ofNewborn: alerts.find(({ patient }) => isNewbornOf(patient, inpatient.label)),
  }));
  const place = ({ alert, ofNewborn }: (typeof beds)[number]) =>
    Math.min(...[alert, ofNewborn].map((each) => (each ? alerts.indexOf(each) : alerts.length)));
  return beds.sort((one, other) => place(one) - place(other));
}
