/** How long a phone rings; in milliseconds. */
export const ringingTime = 45_000;

/** Who has been out of reach for so long is taken for gone; in milliseconds. */
export const longestAbsence = 90_000;

/** A call between the two people of a conversation, from the first ring to its end. */
export interface CallProcedures {
  /** The same client id again answers the call that is already there. */
  start_call: {
    params: { p_conv: string; p_type: CallType; p_client_call_id: string };
    answer: StartedCall;
  };
  /** What the page of a call asks for again and again. */
  call_progress: { params: { p_call: string }; answer: CallProgress };
  /** With whom one talks. */
  call_details: {
    params: { p_call: string };
    /** The photo lies in the bucket "profile-photos". */
    answer: { other_name: string | null; other_photo: string | null };
  };
  /** The phone of whoever is called rings. */
  call_ringing: { params: { p_call: string }; answer: null };
  respond_call: { params: { p_call: string; p_accept: boolean }; answer: null };
  /** Hangs up, or gives up before anybody has answered; a call that is over stays as it is. */
  end_call: { params: { p_call: string }; answer: null };
}

export type CallType = 'VIDEO' | 'AUDIO';

export type CallStatus = 'RINGING' | 'ACCEPTED' | CallOutcome;

export type CallOutcome = 'DECLINED' | 'MISSED' | 'ENDED' | 'FAILED' | 'BUSY';

export interface StartedCall {
  available: boolean;
  call_id: string | null;
  /** "BUSY" or another one. */
  status: string | null;
  /** Why there is none. */
  reason: string | null;
  simulated: boolean;
}

export interface CallProgress {
  status: CallStatus | null;
  callees: CalleeProgress[] | null;
  /** Since the call was placed, in seconds. */
  elapsed: number | null;
  /** "CALLER_CANCELLED" for a missed call whose caller has given up. */
  end_reason: 'CALLER_CANCELLED' | null;
}

export interface CalleeProgress {
  /** How far the call has got: "RINGING", "UNREACHABLE", "DECLINED", "BUSY" or another one. */
  reach: string | null;
  name: string | null;
}

export interface CallTables {
  call_participants: CallParticipantRow;
}

export interface CallParticipantRow {
  call_id: string;
  user_id: string;
  role: 'CALLER' | 'CALLEE';
  /** Null as long as she hasn't answered. */
  response: 'ACCEPTED' | 'DECLINED' | null;
  calls(): { status: CallStatus; call_type: CallType; created_at: string };
}

export interface CallRequests {
  /** Where the call's room is, and the token that opens it. Whoever is called has to have accepted. */
  'POST /calls/{id}/join': { answer: { url: string | null; token: string | null } };
}
