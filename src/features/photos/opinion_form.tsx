import { useQueryClient } from '@tanstack/react-query';
import type { Questions } from '../../core/form/form_item';
import { FormTask } from '../../core/form/form_task';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { photoCases, photoCasesToReviewProvider, reviewPhotoCase } from './photo_cases';

const questions = [
  {
    kind: 'text',
    name: 'opinion',
    label: ['Votre avis (orientation, conduite à tenir)', 'Your opinion (guidance, next steps)'],
    required: true,
    lines: 5,
    most: 2000,
  },
] as const satisfies Questions;

/** Where the doctor writes what she thinks of the photos. What stands there waits for her until it has been sent. */
export function OpinionForm({ caseId }: { caseId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormTask
      name="photo opinion"
      about={caseId}
      stays
      questions={questions}
      submitLabel={pickLocalized("Envoyer l'avis", 'Send opinion')}
      save={({ opinion }) => reviewPhotoCase(caseId, opinion)}
      onSaved={() => {
        showMessageSnack(pickLocalized('Avis envoyé au patient.', 'Opinion sent to the patient.'));
        void holders.invalidateQueries(photoCasesToReviewProvider);
        return holders.invalidateQueries(photoCases);
      }}
    />
  );
}
