import type { ReactNode } from 'react';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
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

/** What the latest reading says about the patient, and whether it still waits on this phone. */
export interface Outcome extends Meaning {
  isWaiting?: boolean;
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
  const { evaluation, ifPregnant, isKnownHereAlone = false, isWaiting = false } = outcome;
  return (
    <div role="status" className={styles.notes}>
      {ifPregnant === 'URGENT_VALUE' && <DangerNote text={text(pregnancyWords.URGENT_VALUE)} />}
      {ifPregnant === 'SEEN_TODAY' && (
        <InfoNote icon={savedReading.icon(ifPregnant)} tone="red">
          {text(pregnancyWords.SEEN_TODAY)}
        </InfoNote>
      )}
      {isEmergency(evaluation) ? (
        <DangerNote text={text(savedReading.wording(evaluation))}>{children}</DangerNote>
      ) : (
        (evaluation != null || !isWaiting) && (
          <InfoNote icon={savedReading.icon(evaluation)} tone={savedReading.tone(evaluation)}>
            {children}
            <p>{text((evaluation == null && saved) || savedReading.wording(evaluation))}</p>
          </InfoNote>
        )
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
