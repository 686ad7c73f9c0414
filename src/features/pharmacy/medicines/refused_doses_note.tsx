import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { adviceOn, refusedDoses, useRefusedDoses } from './refused_doses';

/** What was recorded without a network and couldn't be kept, until she has read it. */
export function RefusedDosesNote({ patientId }: { patientId: string | null }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const refused = useRefusedDoses().filter(({ _patient }) => _patient === patientId);
  if (refused.length === 0) return null;
  return (
    <InfoNote icon={<IcRoundErrorOutline />} tone="red">
      {refused.map((each) => (
        <p key={each.client_id}>
          <strong>{[each.medicine, format.moment(each.dose.scheduled_at)].filter(Boolean).join(', ')}</strong>
          <br />
          {text(adviceOn(each))}
        </p>
      ))}
      <TextButton
        label={pickLocalized("J'ai compris", 'Got it')}
        onPress={() =>
          void refusedDoses.change((mine) => mine.filter(({ _patient }) => _patient !== patientId))
        }
      />
    </InfoNote>
  );
}
