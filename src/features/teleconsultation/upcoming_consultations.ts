import { queryOptions } from '@tanstack/react-query';
import { closesAfter, type UpcomingConsultationRow } from '../../../contract/appointments';
import { callAppRpc } from '../../core/backend/backend';
import { fieldsOf, type JsonMap, toJsonMapList } from '../../core/backend/json_map';
import { serverNow } from '../../core/state/server_clock';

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

function parseUpcomingConsultation(row: JsonMap): UpcomingConsultation {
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

/** Somebody is early, and looks for the way in. */
const calledBefore = 5 * 60_000;

/**
 * Whether the other side may be waiting now. A consultation that was begun stays open until its doctor ends it, maybe
 * for days.
 */
export function isDueNow({ isOpen, startsAt }: UpcomingConsultation): boolean {
  const now = Number(serverNow()) + calledBefore;
  const start = Date.parse(startsAt);
  return isOpen && start <= now && start > now - closesAfter * 60_000;
}

const readAgainAfter = 30_000;

/** Read again while somebody looks, so that a consultation opens without being asked for. */
export const upcomingConsultationsProvider = queryOptions({
  queryKey: ['my_upcoming_consultations'],
  queryFn: async () =>
    toJsonMapList(await callAppRpc('my_upcoming_consultations')).map(parseUpcomingConsultation),
  refetchInterval: readAgainAfter,
});
