import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundCheck from '~icons/ic/round-check';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import type { MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';
import { isOpenDose } from '../../../../contract/workspace/nursing';
import { promptText } from '../../../core/form/text_prompts';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { localNow } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { keepUnits } from '../../../core/text/numbers';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { HeldHeight } from '../../../core/ui/lists/held_height';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { doseStatuses, isDue } from '../dose_words';
import { DoseHour } from './dose_hour';
import styles from './medicines.module.css';
import type { KnownDose } from './my_medicines';
import { recordDose } from './record_dose';
import { adviceOn } from './refused_doses';

interface DoseCardProps {
  dose: KnownDose;
  /** Nobody is led to what was missed, or to what something speaks against. */
  isOffered: boolean;
  plan: MedicationPlanRow | undefined;
  /** It was recorded on this page, and the buttons of the next one don't come to lie where its own were. */
  keepsPlace: boolean;
  onAnswer: () => void;
}

/** One dose of today. A missed one can still be recorded; what she should do about it, her doctor says. */
export function DoseCard({ dose, isOffered, plan, keepsPlace, onAnswer }: DoseCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  /** Why what she has recorded here doesn't count, and what she does about it. */
  const [advice, setAdvice] = useState<Wording | null>(null);
  const { status } = dose;
  const isRecorded = doseStatuses.has(status) && !isOpenDose(status);
  const time = format.time(dose.scheduled_at);
  // After midnight the one of last evening still stands there.
  const day = format.nearDay(dose.scheduled_at);
  const otherDay = day === format.nearDay(localNow()) ? null : day;
  const unsent = dose.isUnsent && pickLocalized('pas encore envoyée', 'not sent yet');
  const medicine = [plan?.medication_name, plan?.strength && keepUnits(plan.strength)]
    .filter(Boolean)
    .join(' ');
  return (
    <ItemCard
      leading={
        <strong className={styles.time}>
          <DoseHour time={time} />
        </strong>
      }
      title={medicine}
      subtitle={[otherDay, plan?.dose_text, doseStatuses.label(pickLocalized, status), unsent]
        .filter(Boolean)
        .join('\u00a0· ')}
      trailing={isRecorded && !keepsPlace && <Mark status={status} />}
    >
      {(isOpenDose(status) || keepsPlace) && (
        <HeldHeight isHeld={isRecorded}>
          {isRecorded ? (
            <p className={styles.answered}>
              <Mark status={status} />
              {doseStatuses.label(pickLocalized, status)}
            </p>
          ) : (
            // The same medicine may stand there at several hours.
            <WhatAbout value={[medicine, otherDay, time].filter(Boolean).join(', ')}>
              <DoseAnswers {...{ dose, medicine, isOffered, onAnswer }} onRefusal={setAdvice} />
            </WhatAbout>
          )}
          <div role="status">
            {advice && (
              <InfoNote icon={<IcRoundErrorOutline />} tone="red">
                {text(advice)}
              </InfoNote>
            )}
          </div>
        </HeldHeight>
      )}
    </ItemCard>
  );
}

const Mark = ({ status }: { status: string }) => (
  <span className={styles.mark} data-skipped={status === 'SKIPPED'} aria-hidden="true">
    {doseStatuses.icon(status)}
  </span>
);

interface DoseAnswersProps extends Pick<DoseCardProps, 'dose' | 'isOffered' | 'onAnswer'> {
  medicine: string;
  onRefusal: (advice: Wording) => void;
}

function DoseAnswers({ dose, medicine, isOffered, onAnswer, onRefusal }: DoseAnswersProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const saveDoseOutcome = async (reason: string | null) => {
    onAnswer();
    const outcome = await recordDose(holders, dose, medicine, reason);
    if (outcome === 'second' || outcome === 'refused') {
      return onRefusal(adviceOn({ isSecond: outcome === 'second', reason }));
    }
    const answer =
      reason == null
        ? pickLocalized('Noté comme pris : ', 'Recorded as taken: ')
        : pickLocalized('Noté comme non pris : ', 'Recorded as not taken: ');
    const later =
      outcome === 'waiting' &&
      pickLocalized('Sera envoyé dès que le réseau revient.', 'Will be sent once there is a network.');
    showMessageSnack([answer + medicine, later].filter(Boolean).join('. '));
  };
  const taking = useMutation({
    mutationFn: () => saveDoseOutcome(null),
    onError: showErrorSnack,
  });
  /** One tap too many on tonight's dose would count as taken, and nothing undoes it. */
  const askWhetherTaken = async () => {
    const time = format.time(dose.scheduled_at);
    const isTaken =
      isDue(dose) ||
      (await confirmAction({
        title: pickLocalized('Déjà pris ?', 'Taken already?'),
        about: medicine,
        text: pickLocalized(`Cette prise est prévue à ${time}.`, `This dose is due at ${time}.`),
        confirmLabel: pickLocalized('Pris', 'Taken'),
      }));
    if (isTaken) taking.mutate();
  };
  const askDoseNotTakenReason = () =>
    promptText({
      keptAs: `dose ${dose.id}`,
      title: pickLocalized("Je ne l'ai pas pris", 'I did not take it'),
      about: medicine,
      label: pickLocalized('Pourquoi ?', 'Why?'),
      required: true,
      most: 300,
      saveLabel: pickLocalized('Envoyer', 'Submit'),
      send: saveDoseOutcome,
    });
  const TakenButton = isOffered ? PrimaryButton : OutlinedButton;
  return (
    <div className={`${buttons.pair} ${styles.taken}`}>
      <TakenButton
        label={pickLocalized('Pris', 'Taken')}
        icon={<IcRoundCheck />}
        busy={taking.isPending}
        onPress={askWhetherTaken}
      />
      <OutlinedButton
        label={pickLocalized('Non pris', 'Not taken')}
        icon={<IcRoundClose />}
        disabled={taking.isPending}
        onPress={askDoseNotTakenReason}
      />
    </div>
  );
}
