import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineSchedule from '~icons/ic/outline-schedule';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import {
  type DoseSafetyCheck,
  onTimeHours,
  type ScheduledDose,
} from '../../../../contract/workspace/nursing';
import { authorisedPatientsProvider } from '../../../core/account/authorised_patients';
import { failureSentence } from '../../../core/errors/refusal';
import { usePage } from '../../../core/navigation/page_context';
import { unknownAllergies } from '../../../core/patient/unknown_allergies';
import { localTime, serverNow } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled, useWording } from '../../../core/text/wording';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { useSaving } from '../../../core/ui/dialogs/use_saving';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { pickInstant } from '../../../core/ui/fields/date_time_pickers';
import { BulletList } from '../../../core/ui/lists/bullet_list';
import { doseCheckProvider, doseWarnings, medicineText } from './dose_schedule';
import styles from './nursing.module.css';
import { SameMedicineNote } from './same_medicine_note';

interface DoseSafetyDialogProps {
  patientId: string;
  doseId: string;
  /** What the check has found when the dialog opened. */
  checked: DoseSafetyCheck;
  /** Another dose with the same ingredient. */
  same: ScheduledDose | undefined;
  /** Another dose of the same treatment, which may have been given a moment ago. */
  beside: ScheduledDose | undefined;
  /** Records the dose as given; the dialog stays until that has succeeded. */
  give: (at: Date) => Promise<void>;
}

const isLate = ({ scheduled_at }: DoseSafetyCheck): boolean =>
  Date.parse(scheduled_at) < serverNow().getTime() - onTimeHours * 3_600_000;

/**
 * Who gets what. What speaks against it stays in sight above the buttons, also when it comes up while the dialog is open,
 * and then no button leads to giving it. The way back comes first, so that Enter alone gives nothing.
 */
export function DoseSafetyDialog({ patientId, doseId, checked, same, beside, give }: DoseSafetyDialogProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const page = usePage();
  const { busy, failure, run } = useSaving();
  const [givenAt, setGivenAt] = useState<Date | null>(null);
  const pickTime = async () => {
    const picked = await pickInstant(givenAt ?? new Date(checked.scheduled_at));
    if (picked) setGivenAt(picked < serverNow() ? picked : null);
  };
  // What she records herself is no news.
  const check = useQuery({ ...doseCheckProvider(doseId), enabled: !busy }).data ?? checked;
  const allergies = check.allergies ?? [];
  const isUnknown = useQuery(authorisedPatientsProvider).data?.find(
    (each) => each.patientId === patientId,
  )?.provisional;
  const hasObjection = check.allergy_match || Boolean(check.warnings?.length) || Boolean(same ?? beside);
  const GivenButton = hasObjection ? OutlinedButton : PrimaryButton;
  return (
    <DialogFrame
      title={pickLocalized("Vérifier avant d'administrer", 'Check before giving')}
      bottom={
        <>
          {check.allergy_match && (
            <InfoNote icon={<IcRoundWarningAmber />} tone="red">
              <strong className={styles.alarm}>
                {pickLocalized(
                  'ATTENTION : le nom du médicament ressemble à une allergie notée. Vérifiez avec le prescripteur.',
                  'WARNING: the medicine name matches a recorded allergy. Check with the prescriber.',
                )}
              </strong>
            </InfoNote>
          )}
          {same && <SameMedicineNote other={same} />}
          {beside && (
            <strong className={styles.warning}>
              {beside.status === 'TAKEN_LATE'
                ? pickLocalized(
                    `⚠ La prise de ${format.time(beside.scheduled_at)} a été donnée en retard : vérifiez quand.`,
                    `⚠ The ${format.time(beside.scheduled_at)} dose was given late: check when.`,
                  )
                : pickLocalized(
                    `⚠ La prise de ${format.time(beside.scheduled_at)} a déjà été donnée : vérifiez quand.`,
                    `⚠ The ${format.time(beside.scheduled_at)} dose has been given already: check when.`,
                  )}
            </strong>
          )}
          {check.warnings?.map((code) => (
            <strong key={code} className={styles.warning}>
              ⚠ {doseWarnings.label(pickLocalized, code)}
            </strong>
          ))}
          {failure !== null && <ErrorBanner message={text(failureSentence(failure))} />}
          <div className={buttons.pair}>
            <OutlinedButton
              label={pickLocalized('Non administré', 'Not given')}
              disabled={busy}
              onPress={() => page.close('notGiven')}
            />
            <GivenButton
              label={pickLocalized('Administré', 'Given')}
              busy={busy}
              onPress={() => run(async () => give(givenAt ?? serverNow()))}
            />
          </div>
        </>
      }
    >
      <div className={styles.check}>
        <div>
          <LabelValueLine label="Patient" value={check.patient?.name ?? '—'} />
          <LabelValueLine
            label={pickLocalized('Né(e) le', 'Born')}
            value={check.patient?.birth_date ?? '—'}
          />
        </div>
        <div>
          <LabelValueLine
            label={pickLocalized('Médicament', 'Medicine')}
            value={medicineText(check.medication, check.strength, check.form)}
          />
          <LabelValueLine
            label={pickLocalized('Dose prescrite', 'Prescribed dose')}
            value={check.dose ?? '—'}
          />
          <LabelValueLine label={pickLocalized('Rythme', 'Frequency')} value={check.frequency ?? '—'} />
          <LabelValueLine
            label={pickLocalized('Heure prévue', 'Scheduled')}
            value={format.dateTime(localTime(new Date(check.scheduled_at)))}
          />
          {/* Many are noted at the end of a round: who gives the next one has to know when this one was given. */}
          {isLate(checked) && (
            <OutlinedButton
              label={labelled(
                pickLocalized,
                ['Donné', 'Given'],
                givenAt ? format.moment(localTime(givenAt)) : pickLocalized('maintenant', 'now'),
              )}
              icon={<IcOutlineSchedule />}
              disabled={busy}
              onPress={pickTime}
            />
          )}
        </div>
        <div>
          <strong>{pickLocalized('Allergies connues', 'Known allergies')}</strong>
          <BulletList
            lines={allergies.map(({ substance, reaction }) =>
              reaction ? `${substance} (${reaction})` : substance,
            )}
            empty={
              isUnknown
                ? text(unknownAllergies)
                : pickLocalized('Aucune allergie notée', 'No allergy recorded')
            }
          />
        </div>
      </div>
    </DialogFrame>
  );
}
