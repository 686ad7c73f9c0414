import { queryOptions } from '@tanstack/react-query';
import { largestFile } from '../../../../contract/bucket';
import type { MedicalDocumentType } from '../../../../contract/record/record';
import { callAppRpc } from '../../../core/backend/backend';
import { vocabulary } from '../../../core/text/vocabulary';

/** What was imported into a record; null stands for the signed-in person's own. */
export const medicalDocumentsProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['my_medical_documents', patientId],
    queryFn: async () => (await callAppRpc('my_medical_documents', { p_patient: patientId })) ?? [],
  });

export const medicalDocumentTypes = vocabulary<MedicalDocumentType>(
  {
    PRESCRIPTION_EXTERNAL: ['Ordonnance (hors Tuvela)', 'Prescription (outside Tuvela)'],
    LAB_REPORT_EXTERNAL: ["Résultats d'analyses", 'Lab results'],
    IMAGING: ['Imagerie (radio, échographie, IRM, scanner)', 'Imaging (X-ray, ultrasound, MRI, CT)'],
    REPORT: ['Compte rendu / fiche médicale', 'Report / medical sheet'],
    CERTIFICATE: ['Certificat', 'Certificate'],
    OTHER: ['Autre document', 'Other document'],
  },
  'OTHER',
);

export const isTooLarge = ({ size }: Blob): boolean => size > largestFile['medical-documents'];

/** By which the backend knows the very bytes again. */
export async function sha256Of(file: Blob): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', await file.arrayBuffer());
  return [...new Uint8Array(digest)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
}
