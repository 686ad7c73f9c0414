import type { GivenDoseRow, VaccinationDoseRow } from '../../../../contract/record/vaccinations';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { currentLanguage, pickLocalized } from '../../../core/text/language';
import { formatIn } from '../../../core/text/use_format';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { doseTitle, vaccinationPlanProvider } from './vaccination_plan';

/** Whether only the family says that it was given. */
export const isDeclared = ({ given }: VaccinationDoseRow): boolean =>
  given != null && given.verification !== 'CONFIRMED';

const explain = refusalSentences({
  DOSE_ALREADY_RECORDED: [
    "Cette dose n'a pas pu être confirmée : elle reste « déclarée ».",
    'This dose could not be confirmed: it stays “declared”.',
  ],
});

/** The dose is recorded once more, as the family has told it. */
async function recordAgain(patientId: string, dose: VaccinationDoseRow, given: GivenDoseRow): Promise<void> {
  const holders = currentHolders();
  const plan = vaccinationPlanProvider(patientId);
  const { vaccine_code, dose_number } = dose;
  try {
    await callAppRpc('record_vaccination', {
      p_patient: patientId,
      p_vaccine_code: vaccine_code,
      p_dose_number: dose_number,
      p_administered_on: given.on,
      p_lot: given.lot,
      p_center: given.center,
      p_administered_by_name: null,
    });
  } catch (failure) {
    // An earlier try may have arrived, or somebody else was faster.
    const { doses } = await holders.fetchQuery({ ...plan, staleTime: 0 });
    const now = doses.find((each) => each.vaccine_code === vaccine_code && each.dose_number === dose_number);
    if (!now || isDeclared(now)) throw failure;
  } finally {
    void holders.invalidateQueries(plan);
  }
}

interface DeclaredDose {
  dose: VaccinationDoseRow;
  patientId: string;
  name: string;
}

/** For a professional who has seen the vaccination card. */
export async function confirmDeclaredDose({ dose, patientId, name }: DeclaredDose): Promise<void> {
  const { given } = dose;
  if (!given) return;
  const day = formatIn(currentLanguage()).date(given.on);
  const facts = [day, given.lot && `lot ${given.lot}`, given.center, given.by].filter(Boolean).join(' · ');
  await confirmAction({
    title: pickLocalized('Confirmer cette vaccination ?', 'Confirm this vaccination?'),
    about: [name, doseTitle(pickLocalized, dose)].filter(Boolean).join(' · '),
    text: pickLocalized(
      `La famille a déclaré : ${facts}. Confirmez si vous l'avez vu sur le carnet de vaccination.`,
      `The family reported: ${facts}. Confirm if you have seen it on the vaccination card.`,
    ),
    confirmLabel: pickLocalized('Confirmer', 'Confirm'),
    act: () => recordAgain(patientId, dose, given),
    explain,
  });
}
