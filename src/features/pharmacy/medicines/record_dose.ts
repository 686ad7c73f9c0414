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

type Shown = NonNullable<ReturnType<typeof shownMedicines>>;

const shownMedicines = (holders: QueryClient, patientId: string) =>
  holders.getQueryData(medicinesOverviewProvider(patientId).queryKey);

/**
 * Shows at once what somebody has said of her medicines. She may put the phone away before they have been read again, and
 * take one twice, or one that has harmed her, where there is no network.
 */
export async function showChangedMedicines(
  holders: QueryClient,
  patientId: string,
  owner: string | null,
  change: (known: Shown['data']) => Shown['data'],
): Promise<void> {
  const known = shownMedicines(holders, patientId);
  if (!known) return;
  const data = change(known.data);
  holders.setQueryData(medicinesOverviewProvider(patientId).queryKey, { ...known, data });
  if (!owner || owner !== userIdOrNull()) return;
  const copied = writeCachedSnapshot(kindAbout('meds', patientId), owner, data, known.savedAt ?? undefined);
  await copied.catch(() => {});
}

const showRecorded = (holders: QueryClient, dose: KnownDose, owner: string | null): Promise<void> =>
  showChangedMedicines(holders, dose.patient_id, owner, (known) => {
    const doses = known.doses.map((each) => (isSameDose(each, dose) ? withRecorded(each, dose) : each));
    const isThere = known.doses.some((each) => isSameDose(each, dose));
    return { ...known, doses: isThere ? doses : [...doses, dose] };
  });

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
