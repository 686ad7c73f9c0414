import { queryOptions } from '@tanstack/react-query';
import type {
  EmergencyCategory,
  EmergencyStatus,
  EmergencyTables,
  EmergencyTriggerRow,
} from '../../../contract/emergency';
import { readOpenEmergencies } from '../../core/account/open_emergencies';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import { fieldsOf, jsonMapOrEmpty } from '../../core/backend/json_map';
import { callAppRpcFirst } from '../../core/backend/urgent_call';
import type { Position } from '../../core/platform/location';

export interface EmergencyTriggerResult {
  eventId: string;
  /** How many the first wave has reached. */
  respondersNotified: number;
  publicNumbers: string[];
}

export interface EmergencyEventStatus {
  status: EmergencyStatus;
  wave: number;
  /** There is nowhere left to look for a responder. */
  zonesExhausted: boolean;
}

export function parseTriggerResult(answer: unknown): EmergencyTriggerResult {
  const { requiredText, number, list } = fieldsOf<EmergencyTriggerRow>(jsonMapOrEmpty(answer));
  return {
    eventId: requiredText('event_id'),
    respondersNotified: Math.trunc(number('responders_notified') ?? 0),
    publicNumbers: list('public_numbers').map(String),
  };
}

const triggerEmergency = async (
  category: EmergencyCategory,
  clientEventId: string,
  forSelf: boolean,
  position: Position | null,
): Promise<EmergencyTriggerResult> =>
  parseTriggerResult(
    await callAppRpcFirst('trigger_emergency', {
      p_client_event_id: clientEventId,
      p_category: category,
      p_description: null,
      p_share_location: position != null,
      p_lat: position?.latitude ?? null,
      p_lon: position?.longitude ?? null,
      p_for_self: forSelf,
    }),
  );

async function readEmergencyStatus(eventId: string): Promise<EmergencyEventStatus> {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('emergency_events')
    .select('status, wave, zones_exhausted')
    .eq('id', eventId)
    .single()
    .throwOnError();
  const { requiredText, number } = fieldsOf<EmergencyTables['emergency_events']>({ ...data });
  return {
    status: requiredText('status') as EmergencyStatus,
    wave: Math.trunc(number('wave') ?? 0),
    zonesExhausted: data.zones_exhausted,
  };
}

const cancelEmergencyRequest = (eventId: string): Promise<null> =>
  callAppRpc('update_emergency_status', {
    p_event: eventId,
    p_status: 'CANCELLED',
    p_note: 'Annulée par le demandeur',
  });

/** What a patient's phone asks of the backend. */
export const EmergencyService = {
  triggerEmergency,
  readEmergencyStatus,
  readOpenEmergencies,
  cancelEmergencyRequest,
};

export const isOver = (status: EmergencyStatus | undefined): boolean =>
  status === 'CLOSED' || status === 'CANCELLED';

/** Nobody is looked for any more, and nobody is on the way. */
export const hasLeft = (status: EmergencyStatus | undefined): boolean =>
  isOver(status) || status === 'HANDED_OVER';

/** Somebody has taken it, and isn't there yet. */
export const isAwaited = (status: EmergencyStatus | undefined): boolean =>
  status === 'ACCEPTED' || status === 'EN_ROUTE';

const pollingInterval = 10_000;

/** How far the help has got, read again and again until the emergency is over. */
export const emergencyStatusProvider = (eventId: string) =>
  queryOptions({
    queryKey: ['emergency_events', eventId],
    queryFn: () => readEmergencyStatus(eventId),
    refetchInterval: ({ state }) => !isOver(state.data?.status) && pollingInterval,
    refetchOnWindowFocus: 'always',
    staleTime: 0,
    retry: false,
  });
