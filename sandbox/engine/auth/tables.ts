import { Table } from '../table';

/** A login: what the authentication service knows of a person. Everything else is in their profile. */
export interface User {
  id: string;
  /** In lower case. */
  email: string;
  passwordHash: string;
  emailConfirmedAt: string | null;
  /** The address that takes over once its link has been opened. */
  newEmail: string | null;
  metadata: Record<string, unknown>;
  /** When the latest link of each kind was mailed. */
  mailedAt?: Partial<Record<MailProof['purpose'], string>>;
  isBanned?: boolean;
  lastSignInAt: string | null;
  createdAt: string;
  updatedAt: string;
}

export interface Session {
  id: string;
  userId: string;
  /** "aal2" once a second factor has been verified. */
  level: 'aal1' | 'aal2';
  methods: { method: string; timestamp: number }[];
  /** How often the session has been renewed: the number of the refresh token in force. */
  refreshCount: number;
  refreshedAt: string;
  deviceId: string | null;
  /** Whether the account is in use on this session's device. One device holds it at a time. */
  holdsAccount: boolean;
  lastActivityAt: string;
  createdAt: string;
  endedAt: string | null;
}

/** An authenticator application. */
export interface Factor {
  id: string;
  userId: string;
  friendlyName: string;
  secret: string;
  verified: boolean;
  createdAt: string;
  updatedAt: string;
}

export interface FactorChallenge {
  id: string;
  factorId: string;
  expiresAt: string;
}

/** What was mailed to prove an address; the id is the token in the link. */
export interface MailProof {
  id: string;
  userId: string;
  purpose: 'signup' | 'recovery' | 'email_change';
  /** The mailbox that it proves. */
  address: string;
  /** The six digits that can be typed instead of opening the link. */
  code: string;
  codeChallenge: string | null;
  sentAt: string;
}

/** Exchanged for a session by the application that holds the matching verifier; the id is the code. */
export interface SignInCode {
  id: string;
  userId: string;
  codeChallenge: string;
  expiresAt: string;
}

export interface Secret {
  id: string;
  value: string;
}

export const createAuthenticationTables = () => ({
  users: new Table<User>(),
  sessions: new Table<Session>(),
  factors: new Table<Factor>(),
  factorChallenges: new Table<FactorChallenge>(),
  mailProofs: new Table<MailProof>(),
  signInCodes: new Table<SignInCode>(),
  secrets: new Table<Secret>(),
});
