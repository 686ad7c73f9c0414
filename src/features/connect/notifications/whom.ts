/** Whom a notification is about. */
export type Whom =
  | { is: 'reader' }
  /** A child of its reader, or somebody else for whom she acts. */
  | { is: 'family'; id: string; name: string }
  /** Her, or one of those: the backend hasn't said. */
  | { is: 'someone' }
  /** Of a professional, who may know more than the application does. */
  | { is: 'patient'; id: string | null; name: string | null };

export const reader: Whom = { is: 'reader' };
