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
