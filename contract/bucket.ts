/** Where files are stored. The first folder of a path is its owner: a user, a patient or an organisation. */
export type Bucket =
  | 'compliance-documents'
  | 'dermatology-images'
  | 'identity-documents'
  | 'medical-documents'
  | 'profile-photos'
  | 'staff-documents';
