import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { missingAnswer } from '../../core/form/form_problems';
import { useReadOnce } from '../../core/form/use_read_once';
import { showMessageSnack } from '../../core/navigation/snack';
import { keepDraft, readDraft } from '../../core/offline/drafts';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { TextField } from '../../core/ui/fields/text_field';
import { TaskForm } from '../../core/ui/pages/task_form';
import { photoCases, photoCasesToReviewProvider, reviewPhotoCase } from './photo_cases';

/** Where the doctor writes what she thinks of the photos. What stands there outlives a reload. */
export function OpinionForm({ caseId }: { caseId: string }) {
  const draft = useReadOnce(() => readDraft(caseId).catch(() => ''));
  return draft !== undefined && <Opinion caseId={caseId} draft={draft} />;
}

function Opinion({ caseId, draft }: { caseId: string; draft: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const [note, setNote] = useState(draft);
  const [isMissing, setMissing] = useState(false);
  const write = (typed: string) => {
    setMissing(false);
    setNote(typed);
    keepDraft(caseId, typed);
  };

  async function send() {
    await reviewPhotoCase(caseId, note);
    keepDraft(caseId, '');
    showMessageSnack(pickLocalized('Avis envoyé au patient.', 'Opinion sent to the patient.'));
    void holders.invalidateQueries(photoCasesToReviewProvider);
    await holders.invalidateQueries(photoCases);
  }

  return (
    <TaskForm
      submitLabel={pickLocalized("Envoyer l'avis", 'Send opinion')}
      onSubmit={() => (note.trim() ? send() : setMissing(true))}
    >
      <TextField
        label={pickLocalized(
          'Votre avis (orientation, conduite à tenir)',
          'Your opinion (guidance, next steps)',
        )}
        required
        error={isMissing ? text(missingAnswer) : null}
        multiline
        rows={5}
        maxLength={2000}
        value={note}
        onChange={write}
      />
    </TaskForm>
  );
}
