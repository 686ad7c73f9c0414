import IcOutlineSmartphone from '~icons/ic/outline-smartphone';
import { usePageStep } from '../../core/navigation/page_context';
import { usePickLocalized } from '../../core/text/language';
import { InfoNote } from '../../core/ui/facts/info_note';

/** Whoever signed up on another phone finds the form empty here, and would think that everything is lost. */
export function AnswersElsewhere() {
  const pickLocalized = usePickLocalized();
  const [step] = usePageStep(0);
  if (step > 0) return null;
  return (
    <InfoNote icon={<IcOutlineSmartphone />} tone="blue">
      {pickLocalized(
        "Vos réponses d'inscription sont restées sur l'autre téléphone ou l'autre navigateur. Continuez là-bas, ou remplissez-les de nouveau ici.",
        'What you answered when you signed up is still on the other phone or browser. Go on there, or fill it in again here.',
      )}
    </InfoNote>
  );
}
