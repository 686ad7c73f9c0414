import { currentHolders } from '../../../core/account/holders';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { toAppError } from '../../../core/errors/app_error';
import { outbox } from '../../../core/offline/outbox';
import { outboxRefusal } from '../../../core/offline/outbox_refusal';
import {
  type DatedMoment,
  errorOf,
  isTimeLost,
  momentOf,
  movedBy,
  proveClock,
} from '../../../core/offline/written_moment';
import { type KnownDose, renewMedicines } from './my_medicines';
import { isPlannedHere } from './planned_doses';
import { type RefusedDose, refusedDoses } from './refused_doses';

/** What somebody has recorded of a dose, on this phone until the backend has it. */
export interface WaitingDose extends DatedMoment {
  /** By this the backend knows the same event again. */
  client_id: string;
  _patient: string;
  /** As it stands on the page from then on. */
  dose: KnownDose;
  /** What is taken; phones that are updated hold doses without it. */
  medicine?: string;
  /** Why it wasn't taken. */
  reason: string | null;
}

const oneDay = 86_400_000;
const anHour = 3_600_000;

/** The backend's own name of a dose that this phone has planned by the hours of its treatment; null when there is none. */
async function findDose({ dose, at, ...written }: WaitingDose): Promise<string | null> {
  // It could as well be that of another day.
  if (isTimeLost(at, written)) return null;
  // The phone may take it for another day.
  const scheduledAt = movedBy(dose.scheduled_at, Math.round(errorOf(at, written) / oneDay) * oneDay);
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('medication_doses')
    .select('id, scheduled_at')
    .eq('plan_id', dose.plan_id)
    .gte('scheduled_at', movedBy(scheduledAt, -anHour))
    // In the east the doses of a record without a zone come an hour later than planned here: the later one counts.
    .lte('scheduled_at', movedBy(scheduledAt, anHour))
    .order('scheduled_at', { ascending: false })
    .throwOnError();
  // Eye drops may be due every hour.
  const same = data.find(({ scheduled_at }) => Date.parse(scheduled_at) === Date.parse(scheduledAt));
  return (same ?? data[0])?.id ?? null;
}

/** Tells the backend when it was taken, not when there was a network again; answers whether there is such a dose. */
export async function sendDose(waiting: WaitingDose): Promise<boolean> {
  const { client_id, dose, reason, at, ...written } = waiting;
  await proveClock([waiting]);
  const id = isPlannedHere(dose) ? await findDose(waiting) : dose.id;
  if (id == null) return false;
  await callAppRpc('record_dose', {
    p_dose: id,
    p_taken: reason == null,
    p_taken_at: momentOf(at, written).toISOString(),
    p_skip_reason: reason,
    p_client_event_id: client_id,
  });
  return true;
}

export const DoseOutbox = outbox<WaitingDose>('tuvela.dose_outbox.v1', {
  idOf: ({ client_id }) => client_id,
  groupOf: ({ _patient }) => _patient,
  async send([waiting]) {
    let isKept = false;
    let isSecond = false;
    try {
      // Without one its treatment was stopped, or nobody knows any more which day it was.
      isKept = await sendDose(waiting);
    } catch (failure) {
      const { kind } = toAppError(failure);
      if (outboxRefusal(failure) == null || kind === 'sessionExpired') throw failure;
      isSecond = kind === 'doseAlreadyRecorded';
    }
    if (!isKept) {
      const isOther = ({ client_id }: RefusedDose) => client_id !== waiting.client_id;
      await refusedDoses.change((mine) => [...mine.filter(isOther), { ...waiting, isSecond }]);
    }
    void renewMedicines(currentHolders(), waiting._patient);
    return [];
  },
});
