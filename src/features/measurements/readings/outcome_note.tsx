import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { savedReading, waitsForNetwork } from './evaluations';

/** What has become of the latest reading: what it says about the patient, or that it waits on this phone. */
export type Outcome = { evaluation: string | null } | 'waits';

interface OutcomeNoteProps {
  outcome: Outcome;
  /** What is said of a reading that needs nobody's attention. */
  saved?: Wording;
  waits?: Wording;
}

export function OutcomeNote({ outcome, saved, waits = waitsForNetwork }: OutcomeNoteProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  if (outcome === 'waits') {
    return (
      <div role="status">
        <InfoNote icon={<IcRoundCloudOff />} tone="orange">
          {text(waits)}
        </InfoNote>
      </div>
    );
  }
  const { evaluation } = outcome;
  return (
    <div role="status">
      <InfoNote icon={savedReading.icon(evaluation)} tone={savedReading.tone(evaluation)}>
        <p>{text((evaluation === null && saved) || savedReading.wording(evaluation))}</p>
        {evaluation === 'URGENT_VALUE' && (
          <OutlinedButton
            label={pickLocalized('Urgence', 'Emergency')}
            onPress={() => void push('/emergency')}
          />
        )}
      </InfoNote>
    </div>
  );
}
