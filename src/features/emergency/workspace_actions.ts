import type { EmergencyStatus } from '../../../contract/emergency';
import { callAppRpc } from '../../core/backend/backend';
import { toJsonMapOrNull } from '../../core/backend/json_map';

/** What a responder tells the backend. */
export const WorkspaceActions = {
  setResponderAvailability: (available: boolean, lat: number | null, lon: number | null) =>
    callAppRpc('set_responder_availability', {
      p_available: available,
      p_lat: lat,
      p_lon: lon,
      p_share_location: lat != null,
    }),

  /** Whether she was the first. */
  async acceptEmergency(eventId: string): Promise<boolean> {
    const answer = toJsonMapOrNull(await callAppRpc('accept_emergency', { p_event: eventId }));
    if (!answer) throw new TypeError('The answer is missing');
    return answer.accepted === true;
  },

  declineEmergency: (eventId: string) => callAppRpc('decline_emergency', { p_event: eventId }),

  updateEmergencyStatus: (
    eventId: string,
    status: EmergencyStatus,
    note: string | null = null,
    org: string | null = null,
  ) =>
    callAppRpc('update_emergency_status', { p_event: eventId, p_status: status, p_note: note, p_org: org }),
};
