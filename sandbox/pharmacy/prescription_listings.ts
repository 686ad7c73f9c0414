import type { Listing } from '../engine/implementation';

export const prescriptionListings: Record<string, Listing> = {
  prescription_codes: {
    title: 'Codes of signed prescriptions, for a pharmacy',
    scanned: 'code',
    rows: ({ prescriptionVersions, prescriptions, prescriptionItems, patients }) =>
      prescriptionVersions
        .where(({ qrToken }) => qrToken !== null)
        .sort((one, other) => (other.signedAt ?? '').localeCompare(one.signedAt ?? ''))
        .map(({ id, prescriptionId, qrToken, validUntil, isTestSignature }) => {
          const prescription = prescriptions.get(prescriptionId);
          return {
            code: qrToken,
            patient: patients.get(prescription?.patientId)?.fullName ?? null,
            medicines: prescriptionItems
              .where(({ versionId }) => versionId === id)
              .map(({ medicationName }) => medicationName)
              .join(', '),
            status: prescription?.status ?? null,
            valid_until: validUntil,
            signature: isTestSignature ? 'test' : 'real',
          };
        }),
  },
};
