import { type QueryClient, queryOptions } from '@tanstack/react-query';
import {
  type DoseWarning,
  isOpenDose,
  onTimeHours,
  type ScheduledDose,
} from '../../../../contract/workspace/nursing';
import { callAppRpc } from '../../../core/backend/backend';
import { userErrorWording } from '../../../core/errors/app_error_sentences';
import { showMessageSnack } from '../../../core/navigation/snack';
import { serverNow } from '../../../core/state/server_clock';
import { sharedWork } from '../../../core/state/shared_work';
import { currentLanguage, pickLocalized } from '../../../core/text/language';
import { keepUnits } from '../../../core/text/numbers';
import { vocabulary } from '../../../core/text/vocabulary';
import { wordingIn } from '../../../core/text/wording';
import { adherenceSummaryProvider } from '../../measurements/monitoring/follow_up_summary';

/** The doses of a patient from twelve hours ago to twelve hours ahead. */
export const doseScheduleProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['patient_dose_schedule', patientId],
    queryFn: async () =>
      (await callAppRpc('patient_dose_schedule', { p_patient: patientId, p_hours: 12 })) ?? [],
    ...sharedWork,
  });

/** What speaks against a dose, asked again while somebody stands at the bed: a colleague may just have given it. */
export const doseCheckProvider = (doseId: string) =>
  queryOptions({
    queryKey: ['dose_safety_check', doseId],
    queryFn: () => callAppRpc('dose_safety_check', { p_dose: doseId }),
    refetchInterval: 10_000,
    refetchOnWindowFocus: 'always',
  });

/** "Amlodipine 5 mg" */
export const medicineText = (medication: string | null, strength: string | null, form?: string | null) =>
  [medication, strength && keepUnits(strength), form].filter(Boolean).join(' ');

export const doseWarnings = vocabulary<DoseWarning>({
  PLAN_NOT_ACTIVE: ['Traitement non actif', 'Treatment not active'],
  ALREADY_RECORDED: ['Prise déjà notée', 'Dose already recorded'],
  TOO_EARLY: [`Plus de ${onTimeHours} heures avant l'heure prévue`, `More than ${onTimeHours} hours early`],
});

/**
 * Records that a dose was given, or why not, and reads the schedule again. After a failure the schedule tells whether
 * a colleague was first, or only the answer was lost: then there is nothing left to do.
 */
export async function administerDose(
  holders: QueryClient,
  patientId: string,
  { dose_id }: ScheduledDose,
  reason: string | null,
  at = serverNow(),
): Promise<void> {
  const schedule = doseScheduleProvider(patientId);
  try {
    await callAppRpc('administer_dose', {
      p_dose: dose_id,
      p_given: reason == null,
      p_at: at.toISOString(),
      p_reason: reason,
    });
    void holders.invalidateQueries(schedule);
    showMessageSnack(pickLocalized('Prise notée.', 'Dose recorded.'));
  } catch (failure) {
    const doses = await holders.fetchQuery({ ...schedule, retry: false }).catch(() => []);
    const dose = doses.find((each) => each.dose_id === dose_id);
    if (!dose || isOpenDose(dose.status)) throw failure;
    showMessageSnack(wordingIn(currentLanguage(), userErrorWording('doseAlreadyRecorded')));
  }
  void holders.invalidateQueries(adherenceSummaryProvider(patientId));
  void holders.invalidateQueries({ queryKey: ['patient_adherence_board', patientId] });
}
