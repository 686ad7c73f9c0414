import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { vocabulary } from '../../../core/text/vocabulary';

/** What was imported into a record; null stands for the signed-in person's own. */
export const medicalDocumentsProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['my_medical_documents', patientId],
    queryFn: async () => (await callAppRpc('my_medical_documents', { p_patient: patientId })) ?? [],
  });

export const medicalDocumentTypes = vocabulary(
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

/** A file on its way into the record. */
export interface ChosenDocument {
  file: Blob;
  title: string;
  /** "pdf", "png" or "jpg". */
  extension: keyof typeof contentTypes;
}

export const contentTypes = { pdf: 'application/pdf', png: 'image/png', jpg: 'image/jpeg' } as const;

const largestSize = 20 * 1024 * 1024;

export const isTooLarge = ({ size }: Blob): boolean => size > largestSize;

/** Tells by its first bytes what a file is, whatever its name says; null when it is nothing that a record takes. */
export async function extensionOf(file: Blob): Promise<ChosenDocument['extension'] | null> {
  const start = new Uint8Array(await file.slice(0, 1024).arrayBuffer());
  const beginsWith = (...bytes: number[]) => bytes.every((byte, index) => start[index] === byte);
  if (beginsWith(0xff, 0xd8, 0xff)) return 'jpg';
  if (beginsWith(0x89, 0x50, 0x4e, 0x47)) return 'png';
  return new TextDecoder('latin1').decode(start).includes('%PDF-') ? 'pdf' : null;
}

/** The name of a file without its ending, as the title to begin with. */
export const titleFrom = (fileName: string): string => fileName.replace(/\.[A-Za-z0-9]+$/, '').slice(0, 120);

/** By which the backend knows the very bytes again. */
export async function sha256Of(file: Blob): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', await file.arrayBuffer());
  return [...new Uint8Array(digest)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
}
