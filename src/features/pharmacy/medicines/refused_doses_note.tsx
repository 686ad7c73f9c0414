import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { type RefusedDose, refusedDoses, useRefusedDoses } from './refused_doses';

/** What was recorded without a network and couldn't be kept, until she has read it. */
export function RefusedDosesNote({ patientId }: { patientId: string | null }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const refused = useRefusedDoses().filter(({ _patient }) => _patient === patientId);
  const whatToDo = ({ isSecond, reason }: RefusedDose): string => {
    if (!isSecond) {
      return pickLocalized(
        "N'a pas pu être noté : le traitement a changé, ou l'heure de ce téléphone était fausse.",
        'Could not be recorded: the treatment has changed, or the clock of this phone was wrong.',
      );
    }
    return reason === null
      ? pickLocalized(
          "Quelqu'un d'autre a noté la même prise. Si elle a été donnée deux fois, demandez conseil à un médecin ou à un pharmacien maintenant.",
          'Somebody else has recorded the same dose. If it was given twice, ask a doctor or a pharmacist for advice now.',
        )
      : pickLocalized(
          "Quelqu'un d'autre avait déjà noté cette prise : voyez ensemble si elle a été prise.",
          'Somebody else had already recorded this dose: check together whether it was taken.',
        );
  };
  if (refused.length === 0) return null;
  return (
    <InfoNote icon={<IcRoundErrorOutline />} tone="red">
      {refused.map((each) => (
        <p key={each.client_id}>
          <strong>{[each.medicine, format.moment(each.dose.scheduled_at)].filter(Boolean).join(', ')}</strong>
          <br />
          {whatToDo(each)}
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
