import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { isNewbornOf } from '../../../core/account/authorised_patients';
import type { WardInpatient } from './ward_board';

/** Each bed with the gravest open alert of whoever lies there. A newborn lies with the mother and has no row. */
export const alertedBeds = (inpatients: readonly WardInpatient[], alerts: readonly ClinicalAlertRow[]) =>
  inpatients.map((inpatient) => ({
    inpatient,
    alert: alerts.find(({ patient_id }) => patient_id === inpatient.patientId),
    ofNewborn: alerts.find(({ patient }) => isNewbornOf(patient, inpatient.label)),
  }));
