import type { ReactNode } from 'react';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import { useWording, type Wording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { DangerNote } from './danger_note';
import {
  isEmergency,
  nobodyTold,
  ifPregnant as pregnancyWords,
  savedReading,
  waitsForNetwork,
} from './evaluations';
import type { Meaning } from './judge_reading';
import styles from './outcome_note.module.css';

/** What the latest reading says about the patient. */
export interface Outcome extends Meaning {
  /** Whether it still waits on this phone; without an answer nothing is said of that beside a danger. */
  isWaiting?: boolean;
  /** Why it was refused once there was a network again. */
  refusal?: Wording;
}

interface OutcomeNoteProps {
  outcome: Outcome;
  /** The readings it is about, where that isn't the one just taken. */
  children?: ReactNode;
  /** What is said of a reading that needs nobody's attention. */
  saved?: Wording;
  waits?: Wording;
}

/** What is dangerous stands above a form that stays open, and all else below it. */
export const isGrave = ({ evaluation, ifPregnant }: Meaning): boolean =>
  isEmergency(evaluation) || ifPregnant === 'URGENT_VALUE';

export function OutcomeNote({ outcome, children, saved, waits = waitsForNetwork }: OutcomeNoteProps) {
  const text = useWording();
  const { evaluation, ifPregnant, isKnownHereAlone = false, isWaiting, refusal } = outcome;
  const isDanger = isEmergency(evaluation);
  /** What stands outside of the danger. */
  const said = isDanger ? null : evaluation;
  return (
    <div role="status" className={styles.notes}>
      {ifPregnant === 'URGENT_VALUE' && <DangerNote text={text(pregnancyWords.URGENT_VALUE)} />}
      {ifPregnant === 'SEEN_TODAY' && (
        <InfoNote icon={savedReading.icon(ifPregnant)} tone="red">
          {text(pregnancyWords.SEEN_TODAY)}
        </InfoNote>
      )}
      {isDanger && <DangerNote text={text(savedReading.wording(evaluation))}>{children}</DangerNote>}
      {refusal && (
        <InfoNote icon={<IcRoundErrorOutline />} tone="red">
          {text(refusal)}
        </InfoNote>
      )}
      {(isDanger ? isWaiting === false : evaluation != null || !(isWaiting || refusal)) && (
        <InfoNote icon={savedReading.icon(said)} tone={savedReading.tone(said)}>
          {!isDanger && children}
          <p>{text((said == null && saved) || savedReading.wording(said))}</p>
        </InfoNote>
      )}
      {isKnownHereAlone && !isWaiting && (
        <InfoNote icon={savedReading.icon('URGENT_VALUE')} tone="red">
          {text(nobodyTold)}
        </InfoNote>
      )}
      {isWaiting && (
        <InfoNote icon={<IcRoundCloudOff />} tone="orange">
          {text(waits)}
        </InfoNote>
      )}
    </div>
  );
}
