import { usePatientName } from '../../core/account/use_patient_name';

/** For the professional, who opens the consultations of several patients. */
export const PatientName = ({ patientId }: { patientId: string }) => usePatientName(patientId, '');
