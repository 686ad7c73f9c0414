import { type QueryClient, queryOptions } from '@tanstack/react-query';
import {
  type TransportEventRow,
  type TransportMissionDetail,
  type TransportStatus,
  transportStatusSequence,
} from '../../../contract/transport';
import { callAppRpc } from '../../core/backend/backend';
import { createOnce } from '../../core/backend/create_once';
import { toAppError } from '../../core/errors/app_error';
import { withoutTrueTime } from '../../core/form/observation_note';
import { isRunning, isToArrange } from './transport_missions';

export interface Mission extends TransportMissionDetail {
  /** Something has been sent since it was read: no further step is offered until it has been read again. */
  isOutdated?: true;
}

const loadTransportMissionDetail = (missionId: string): Promise<Mission> =>
  callAppRpc('transport_mission_detail', { p_mission: missionId });

export const transportMissionProvider = (missionId: string) =>
  queryOptions({
    queryKey: ['transport_mission_detail', missionId],
    queryFn: () => loadTransportMissionDetail(missionId),
    staleTime: 0,
  });

/** For whatever changes a mission's status: what it says until it has been read again may not hold any more. */
export const markOutdated = (holders: QueryClient, missionId: string): void =>
  void holders.setQueryData(
    transportMissionProvider(missionId).queryKey,
    (mission) => mission && { ...mission, isOutdated: true as const },
  );

export const readMissionAgain = (holders: QueryClient, missionId: string): Promise<void> =>
  holders.invalidateQueries(transportMissionProvider(missionId));

/** What the person may do with a mission; with the board of its service she may always act. */
export function offeredActions({ status, in_crew }: Pick<Mission, 'status' | 'in_crew'>, hasBoard: boolean) {
  const mayAct = (hasBoard || in_crew) && isRunning({ status });
  const place = (transportStatusSequence as readonly TransportStatus[]).indexOf(status);
  const next = place < 0 || isToArrange({ status }) ? undefined : transportStatusSequence[place + 1];
  return {
    mayAct,
    mayAssign: mayAct && hasBoard && (isToArrange({ status }) || status === 'ASSIGNED'),
    next: mayAct ? (next ?? null) : null,
  };
}

interface StatusReport {
  status: TransportStatus;
  note: string | null;
}

/** Reports how far a mission is; a report that may have arrived is looked for among what has happened to it. */
export const statusReports = (holders: QueryClient, missionId: string) => ({
  list: transportMissionProvider(missionId),
  rowsOf: ({ events }: Mission) => events ?? [],
  madeAt: ({ at }: TransportEventRow) => at,
  isSame: (event: TransportEventRow, sent: StatusReport) =>
    event.status === sent.status && withoutTrueTime(event.note ?? '') === withoutTrueTime(sent.note ?? ''),
  async create({ status, note }: StatusReport): Promise<void> {
    await callAppRpc('set_transport_status', { p_mission: missionId, p_status: status, p_note: note });
    markOutdated(holders, missionId);
  },
});

/** The same for a step that needs no dialog; it ends when the mission has been read again. */
export function stepReporter(holders: QueryClient, missionId: string) {
  const report = createOnce({ holders, ...statusReports(holders, missionId) });
  return async (status: TransportStatus): Promise<void> => {
    try {
      await report({ status, note: null });
    } catch (failure) {
      // Whoever is refused sees that somebody else has gone on with it; without a network there is nothing to read.
      if (toAppError(failure).kind !== 'network') await readMissionAgain(holders, missionId);
      throw failure;
    }
    await readMissionAgain(holders, missionId);
  };
}
