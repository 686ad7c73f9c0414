import type { PrescriptionTables } from '../../contract/pharmacy/prescriptions';
import type { Caller } from '../engine/caller';
import type { Views } from '../engine/implementation';
import type { Tables } from '../tables';
import { statusOf } from './my_prescriptions';

const ownPrescriptions = (caller: Caller, { prescriptions }: Tables) =>
  prescriptions.where(({ patientId, status }) => status !== 'DRAFT' && caller.actsFor(patientId));

export const prescriptionViews: Views<PrescriptionTables> = {
  prescriptions: (caller, tables, { clock }) =>
    ownPrescriptions(caller, tables).map((prescription) => ({
      id: prescription.id,
      patient_id: prescription.patientId,
      status: statusOf(tables, clock, prescription),
      created_at: prescription.createdAt,
    })),

  prescription_versions(caller, tables) {
    const own = new Set(ownPrescriptions(caller, tables).map(({ id }) => id));
    return tables.prescriptionVersions
      .where(({ prescriptionId }) => own.has(prescriptionId))
      .map((version) => ({
        id: version.id,
        prescription_id: version.prescriptionId,
        status: version.status,
        valid_until: version.validUntil,
        signed_at: version.signedAt,
        qr_token: version.qrToken,
        prescription_items: () =>
          tables.prescriptionItems
            .where(({ versionId }) => versionId === version.id)
            .map((item) => ({
              id: item.id,
              line_no: item.lineNo,
              medication_name: item.medicationName,
              strength: item.strength,
              form: item.form,
              dose_text: item.doseText,
              frequency_text: item.frequencyText,
              duration_days: item.durationDays,
            })),
      }));
  },
};
