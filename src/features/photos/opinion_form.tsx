import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { type CasePhotoRow, longestOpinion } from '../../../contract/photos';
import { type Explain, failureSentence } from '../../core/errors/refusal';
import type { Questions } from '../../core/form/form_item';
import { FormTask } from '../../core/form/form_task';
import { showMessageSnack } from '../../core/navigation/snack';
import { KnownAllergies } from '../../core/patient/known_allergies';
import { usePickLocalized } from '../../core/text/language';
import { CasePhotos } from './case_photos';
import {
  type PhotoCase,
  photoCaseProvider,
  photoCases,
  photoCasesToReviewProvider,
  reviewPhotoCase,
} from './photo_cases';

const questions = [
  {
    kind: 'text',
    name: 'opinion',
    label: ['Votre avis (orientation, conduite à tenir)', 'Your opinion (guidance, next steps)'],
    required: true,
    asTyped: true,
    lines: 5,
    most: longestOpinion,
  },
] as const satisfies Questions;

/** The patient has added photos while the doctor was writing. */
class UnseenPhotos extends Error {}

const explain: Explain = (failure) =>
  failure instanceof UnseenPhotos
    ? [
        "De nouvelles photos sont arrivées pendant que vous écriviez. Regardez-les avant d'envoyer votre avis.",
        'New photos arrived while you were writing. Look at them before you send your opinion.',
      ]
    : failureSentence(failure);

/** Where the doctor writes what she thinks of the photos. What stands there waits for her until it has been sent. */
export function OpinionForm({ of: photoCase }: { of: PhotoCase }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const caseId = photoCase.id;
  const [seen, setSeen] = useState(photoCase.clinical_photos);
  const [added, setAdded] = useState<CasePhotoRow[]>([]);

  async function mustHaveSeenAll(): Promise<void> {
    const { data } = await holders.fetchQuery({ ...photoCaseProvider(caseId, true), staleTime: 0 });
    const unseen = data.clinical_photos.filter((photo) => !seen.some(({ id }) => id === photo.id));
    setSeen(data.clinical_photos);
    setAdded(unseen);
    if (unseen.length > 0) throw new UnseenPhotos();
  }

  return (
    <FormTask
      name="photo opinion"
      about={caseId}
      stays
      questions={questions}
      submitLabel={pickLocalized("Envoyer l'avis", 'Send opinion')}
      explain={explain}
      save={async ({ opinion }) => {
        await mustHaveSeenAll();
        await reviewPhotoCase(caseId, opinion);
      }}
      onSaved={() => {
        showMessageSnack(pickLocalized('Avis envoyé au patient.', 'Opinion sent to the patient.'));
        void holders.invalidateQueries(photoCasesToReviewProvider);
        return holders.invalidateQueries(photoCases);
      }}
    >
      <KnownAllergies patientId={photoCase.patient_id} />
      {added.length > 0 && <CasePhotos of={{ ...photoCase, clinical_photos: added }} />}
    </FormTask>
  );
}
