import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef } from 'react';
import { authorisedPatientsProvider } from '../../core/account/authorised_patients';
import { toAppError } from '../../core/errors/app_error';
import { readPatientTimeline, timelinePurposes } from '../../core/patient/patient_timeline';
import { useReadAtOpening, useWhileSeen } from '../../core/ui/pages/use_read_at_opening';
import { measurementSummaryProvider } from '../measurements/monitoring/follow_up_summary';
import { adherenceBoardProvider } from '../pharmacy/medicines/medication_intake_board';
import { alertCenterProvider } from '../workspace/tasks/clinical_alerts';

const aMinute = 60_000;

const isForbidden = (failure: unknown): boolean =>
  failure !== null && toAppError(failure).kind === 'forbidden';

const isTakenBack = (part: { data: unknown; error: unknown }): boolean =>
  part.data !== undefined && isForbidden(part.error);

/** Calls back when a critical result comes up that wasn't there before. */
function useNewCriticalResult(patientId: string, onNew: () => void): void {
  const results = useQuery(alertCenterProvider)
    .data?.filter(({ kind, patient_id }) => kind === 'CRITICAL_RESULT' && patient_id === patientId)
    .map(({ id }) => id)
    .join(' ');
  const known = useRef(results);
  const tell = useEffectEvent(onNew);
  useEffect(() => {
    const before = known.current;
    known.current = results;
    if (before !== undefined && results?.split(' ').some((id) => !before.includes(id))) tell();
  }, [results]);
}

/** The record that a professional has before her, and whether she may still see it. */
export function useOpenedRecord(patientId: string) {
  const holders = useQueryClient();
  const record = useReadAtOpening('read_patient_timeline', () =>
    readPatientTimeline(patientId, null, timelinePurposes.care),
  );
  const readings = useQuery(measurementSummaryProvider(patientId, 'BLOOD_PRESSURE'));
  const doses = useQuery(adherenceBoardProvider(patientId));
  const patients = useQuery(authorisedPatientsProvider);
  const listed = patients.data?.find((each) => each.patientId === patientId);

  // She may have opened one part of it alone; until that is known, no part says by itself that it is closed.
  const mayBeClosed = isForbidden(record.error);
  const isClosed = mayBeClosed && isForbidden(readings.error);
  const readingsAnsweredAt = Math.max(readings.dataUpdatedAt, readings.errorUpdatedAt);

  // She may also close it, or a part of it, while it lies open here. Each read of its entries is told to her: these tell
  // it without.
  useWhileSeen(isClosed ? undefined : aMinute, () => {
    for (const each of [patients, readings, doses]) void each.refetch();
  });
  // Beside the alert, and once it is acknowledged, an earlier value would pass for the latest one.
  useNewCriticalResult(patientId, () => {
    if (record.data) void record.refetch();
  });
  const hasLeftList = record.data !== undefined && patients.data !== undefined && !listed;
  const closedParts = [mayBeClosed, hasLeftList, isTakenBack(readings), isTakenBack(doses)].join();
  // What was read before she closed it may still be fresh, and counts no more.
  const readAgain = useEffectEvent(() => {
    void holders.invalidateQueries({ predicate: ({ queryKey }) => queryKey.includes(patientId) });
    if (!mayBeClosed) void record.refetch();
  });
  useEffect(() => {
    if (closedParts.includes('true')) readAgain();
  }, [closedParts]);

  return {
    record,
    listed,
    isClosed,
    isOpen: !isClosed && !(mayBeClosed && readingsAnsweredAt < record.errorUpdatedAt),
    isListComing: patients.isPending,
  };
}
