import type { QueryClient } from '@tanstack/react-query';
import type { MedicationDoseRow } from '../../../../contract/pharmacy/my_medicines';
import { userIdOrNull } from '../../../core/backend/stored_session';
import { toAppError } from '../../../core/errors/app_error';
import { showErrorSnack } from '../../../core/navigation/snack';
import { kindAbout, writeCachedSnapshot } from '../../../core/offline/kept_copy';
import { datedNow } from '../../../core/offline/written_moment';
import { DoseOutbox, sendDose, type WaitingDose } from './dose_outbox';
import { type KnownDose, medicinesOverviewProvider, renewMedicines, withRecorded } from './my_medicines';
import { isSameDose } from './planned_doses';

/** She may put the phone away before the doses have been read again, and take it twice where there is no network. */
async function showRecorded(holders: QueryClient, dose: KnownDose, owner: string | null): Promise<void> {
  const { queryKey } = medicinesOverviewProvider(dose.patient_id);
  const shown = holders.setQueryData(queryKey, (known) => {
    if (!known) return known;
    const doses = known.data.doses.map((each) => (isSameDose(each, dose) ? withRecorded(each, dose) : each));
    const isThere = known.data.doses.some((each) => isSameDose(each, dose));
    return { ...known, data: { ...known.data, doses: isThere ? doses : [...doses, dose] } };
  });
  if (!shown || !owner || owner !== userIdOrNull()) return;
  const { data, savedAt } = shown;
  const copied = writeCachedSnapshot(kindAbout('meds', dose.patient_id), owner, data, savedAt ?? undefined);
  await copied.catch(() => {});
}

/**
 * Records that a dose was taken, or why not. Without a network it waits on this phone. Where somebody else was first, it
 * is the second, and the page shows what the other has recorded; it is refused where the treatment has ended.
 */
export async function recordDose(
  holders: QueryClient,
  dose: MedicationDoseRow,
  medicine: string,
  reason: string | null,
): Promise<'sent' | 'waiting' | 'second' | 'refused'> {
  const owner = userIdOrNull();
  const recorded: KnownDose = { ...dose, status: reason == null ? 'TAKEN' : 'SKIPPED' };
  const waiting: WaitingDose = {
    client_id: crypto.randomUUID(),
    _patient: dose.patient_id,
    dose: { ...recorded, isUnsent: true },
    medicine,
    reason,
    ...datedNow(),
  };
  let outcome: 'sent' | 'second' | 'refused';
  try {
    outcome = (await sendDose(waiting)) ? 'sent' : 'refused';
  } catch (failure) {
    const { kind } = toAppError(failure);
    if (kind === 'network') {
      await DoseOutbox.add(waiting);
      await showRecorded(holders, waiting.dose, owner);
      return 'waiting';
    }
    if (kind !== 'doseAlreadyRecorded') throw failure;
    showErrorSnack(failure);
    outcome = 'second';
  }
  if (outcome === 'sent') await showRecorded(holders, recorded, owner);
  void renewMedicines(holders, dose.patient_id);
  return outcome;
}
