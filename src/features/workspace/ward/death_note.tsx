import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { push } from '../../../core/navigation/page_stack';
import { useWording, type Wording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';

/** Leads to those who close the record of somebody who has died. */
export function DeathNote({ text }: { text: Wording }) {
  const wording = useWording();
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="red">
      {wording(text)}
      <TextButton
        label={wording(['Écrire au support', 'Write to support'])}
        onPress={() => void push('/support')}
      />
    </InfoNote>
  );
}
