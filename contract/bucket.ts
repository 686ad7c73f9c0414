/**
 * Where files are stored. The first folder of a path is its owner: a user, a patient, an organisation or a
 * conversation.
 */
export type Bucket =
  | 'compliance-documents'
  | 'connect-attachments'
  | 'dermatology-images'
  | 'identity-documents'
  | 'medical-documents'
  | 'profile-photos'
  | 'staff-documents';

const megabyte = 1_048_576;

/** How much a file may hold; in bytes. */
export const largestFile: Record<Bucket, number> = {
  'compliance-documents': 10 * megabyte,
  'connect-attachments': 10 * megabyte,
  'dermatology-images': 10 * megabyte,
  'identity-documents': 10 * megabyte,
  'medical-documents': 20 * megabyte,
  'profile-photos': 10 * megabyte,
  'staff-documents': 10 * megabyte,
};

export const inMegabytes = (bytes: number): number => bytes / megabyte;
