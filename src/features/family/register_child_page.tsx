import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { MinorParams, RepresentedPatientRow } from '../../../contract/family';
import { createOnce, type OpenTries } from '../../core/backend/create_once';
import type { JsonMap } from '../../core/backend/json_map';
import { StepsDone } from '../../core/backend/steps_done';
import { FormMapProvider } from '../../core/form/form_field';
import { FormItems } from '../../core/form/form_items';
import { createFormMap } from '../../core/form/form_map';
import { checkForm } from '../../core/form/form_problems';
import { photosIn, useTakenPhotos } from '../../core/form/taken_photos';
import { textOf } from '../../core/form/text_answer';
import { useKeptAnswers, useUnsavedAnswers } from '../../core/form/unsaved_answers';
import { usePage, useWhileOpen } from '../../core/navigation/page_context';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { Spinner } from '../../core/ui/pages/spinner';
import { TaskForm } from '../../core/ui/pages/task_form';
import { childQuestions, explainRegistration, minorIn, nothingAnswered } from './child_questions';
import { FamilyService, representedPatientsProvider } from './family';

const keptAs = 'register_child';

/** Asks for the record of a child whom somebody represents; an agent checks the proof before it opens. */
export function RegisterChildPage() {
  const pickLocalized = usePickLocalized();
  const kept = useKeptAnswers(keptAs);
  return (
    <SimplePage title={pickLocalized('Inscrire un enfant', 'Register a child')}>
      {kept ? <ChildForm kept={kept} /> : <Spinner label={pickLocalized('Chargement…', 'Loading…')} />}
    </SimplePage>
  );
}

function ChildForm({ kept }: { kept: JsonMap }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [form] = useState(() => createFormMap(nothingAnswered, kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  useTakenPhotos(form, (values) => photosIn(childQuestions, values));
  // What the list below shows may have changed, however this ends.
  useWhileOpen(() => () => void holders.invalidateQueries(representedPatientsProvider));

  // Both are kept beside the answers: after a restart another try goes on where the last one was cut off.
  const [steps] = useState(
    () => new StepsDone(kept.steps, async (done) => form.change({ steps: { ...done } })),
  );
  const [register] = useState(() =>
    createOnce({
      holders,
      list: representedPatientsProvider,
      rowsOf: (rows) => rows,
      isSame: (row, sent: MinorParams) =>
        row.full_name === sent.p_full_name && row.date_of_birth === sent.p_date_of_birth,
      create: FamilyService.registerMinor,
      memory: {
        read: () => (form.values().tries ?? null) as OpenTries<RepresentedPatientRow, MinorParams> | null,
        write: (tries) => form.change({ tries }),
      },
    }),
  );

  async function send(onProgress: (share: number) => void) {
    const proofPath = await FamilyService.storeProof(textOf(form.values().photo), steps, onProgress);
    await register(minorIn(form.values(), proofPath));
    markSaved();
    showMessageSnack(
      pickLocalized(
        'Demande envoyée : un agent va vérifier le lien.',
        'Request sent: an agent will check the link.',
      ),
    );
    page.close(true);
  }

  return (
    <TaskForm
      submitLabel={pickLocalized('Envoyer pour vérification', 'Send for verification')}
      explain={explainRegistration}
      onSubmit={(_fields, onProgress) => checkForm(form, childQuestions) && send(onProgress)}
    >
      <FormMapProvider form={form}>
        <FormItems items={childQuestions} />
      </FormMapProvider>
    </TaskForm>
  );
}
