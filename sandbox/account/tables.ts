import type { RecoveryStatus } from '../../contract/access/account_security';
import type { AccountKind, IdentityStatus } from '../../contract/account';
import { Table } from '../engine/table';

/** The holder of an account; the id is the user's. */
export interface Profile {
  id: string;
  kind: AccountKind;
  status: 'ACTIVE' | 'SUSPENDED';
  /** The person's names in one line, or the organisation's. */
  fullName: string;
  lastName: string | null;
  middleName: string | null;
  firstName: string | null;
  locale: 'fr' | 'en';
  /** "+243" and nine digits. */
  phone: string | null;
  phoneVerifiedAt: string | null;
  nationalityCode: string | null;
  /** In the bucket "profile-photos". */
  photoPath: string | null;
  identityStatus: IdentityStatus;
  createdAt: string;
}

export interface IdentityDocument {
  id: string;
  userId: string;
  type: string;
  otherLabel: string | null;
  /** All that is kept of the number. */
  maskedNumber: string;
  frontPath: string;
  backPath: string | null;
  expiresOn: string | null;
  status: 'SUBMITTED' | 'ACCEPTED' | 'REJECTED' | 'CORRECTIONS_REQUIRED';
  createdAt: string;
}

/** A phone or browser on which an account was opened. */
export interface Device {
  id: string;
  userId: string;
  identifier: string;
  platform: string;
  model: string | null;
  osVersion: string | null;
  appVersion: string;
  lastSeenAt: string;
  revokedAt: string | null;
  /** Its owner has only signed it out: whoever signs in on it again uses it as before. */
  mayReturn: boolean;
}

/** That somebody has agreed to the terms in force; the id is the user's. */
export interface LegalAcceptance {
  id: string;
  acceptedAt: string;
}

/** A code sent by SMS to prove a telephone number. */
export interface PhoneChallenge {
  id: string;
  userId: string;
  phone: string;
  code: string;
  attemptsLeft: number;
  sentAt: string;
  usedAt: string | null;
}

/** What an agent is asked by somebody who has, or had, another account. */
export interface RecoveryRequest {
  id: string;
  userId: string;
  reason: string;
  message: string;
  status: RecoveryStatus;
  /** The agent's words to the person. */
  userNote: string | null;
  createdAt: string;
}

export const createAccountTables = () => ({
  profiles: new Table<Profile>(),
  identityDocuments: new Table<IdentityDocument>(),
  devices: new Table<Device>(),
  legalAcceptances: new Table<LegalAcceptance>(),
  phoneChallenges: new Table<PhoneChallenge>(),
  recoveryRequests: new Table<RecoveryRequest>(),
});
