import type { CallStatus, CallType } from '../../contract/calls';
import { Table } from '../engine/table';

export interface Call {
  id: string;
  conversationId: string;
  callerUserId: string;
  type: CallType;
  status: CallStatus;
  /** By this the caller's phone names the call; asked for again, it is still the same one. */
  clientCallId: string | null;
  startedAt: string;
  acceptedAt: string | null;
  /** How long the two have talked. */
  seconds: number | null;
  endReason: 'CALLER_CANCELLED' | null;
}

/** One of the two in a call. */
export interface CallParticipant {
  id: string;
  callId: string;
  userId: string;
  role: 'CALLER' | 'CALLEE';
  response: 'ACCEPTED' | 'DECLINED' | null;
  /** On which of her phones she has answered. */
  answeredInSession: string | null;
  /** Since when a phone of hers rings. */
  rangAt: string | null;
  /** When she went into the call's room. */
  joinedAt: string | null;
  /** When her phone last asked how the call goes, to some seconds. */
  seenAt: string;
}

/** What the operator has switched; there is one row, or none as long as everything works. */
export interface CallSettings {
  id: string;
  hasProvider: boolean;
  /** Whether professionals answer only after a sign-in with their second factor. */
  asksSecondFactor: boolean;
}

/** Whether somebody takes calls; the id is the user's. Whoever has no row does. */
export interface CallAvailability {
  id: string;
  /** Null for who doesn't let others know. */
  isAvailable: boolean | null;
}

export const createCallTables = () => ({
  calls: new Table<Call>(),
  callParticipants: new Table<CallParticipant>(),
  callSettings: new Table<CallSettings>(),
  callAvailabilities: new Table<CallAvailability>(),
});
