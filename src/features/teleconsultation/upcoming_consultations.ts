import { queryOptions } from '@tanstack/react-query';
import type { UpcomingConsultationRow } from '../../../contract/appointments';
import { callAppRpc } from '../../core/backend/backend';
import { fieldsOf, type JsonMap, toJsonMapList } from '../../core/backend/json_map';

/** A teleconsultation that is agreed upon, as one of its two sides sees it. */
export interface UpcomingConsultation {
  /** The appointment's. */
  id: string;
  mode: 'AUDIO' | 'VIDEO';
  /** The name of the other side. */
  other: string;
  startsAt: string;
  reason: string;
  /** The backend opens the consultation one hour before its time; who has started may come back. */
  isOpen: boolean;
  /** The doctor has begun, and may be waiting in the room. */
  hasStarted: boolean;
  iAmDoctor: boolean;
}

export function parseUpcomingConsultation(row: JsonMap): UpcomingConsultation {
  const { requiredText, text, flag } = fieldsOf<UpcomingConsultationRow>(row);
  return {
    id: requiredText('id'),
    mode: text('mode') === 'AUDIO' ? 'AUDIO' : 'VIDEO',
    other: text('other') ?? '',
    startsAt: requiredText('starts_at'),
    reason: text('reason') ?? '',
    isOpen: flag('can_start') || flag('started'),
    hasStarted: flag('started'),
    iAmDoctor: flag('i_am_doctor'),
  };
}

const readAgainAfter = 30_000;

/** Read again while somebody looks, so that a consultation opens without being asked for. */
export const upcomingConsultationsProvider = queryOptions({
  queryKey: ['my_upcoming_consultations'],
  queryFn: async () =>
    toJsonMapList(await callAppRpc('my_upcoming_consultations')).map(parseUpcomingConsultation),
  refetchInterval: readAgainAfter,
});
