import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { MinorParams, RepresentedPatient } from '../../../contract/family';
import { representedPatientsProvider } from '../../core/account/represented_patients';
import { FormTask } from '../../core/form/form_task';
import { useWhileOpen } from '../../core/navigation/page_context';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import {
  anotherProofQuestions,
  childQuestions,
  explainRegistration,
  isRegistrationComplete,
} from './child_questions';
import { FamilyService } from './family';
import { RegisteredAlready } from './registered_already';
import { rememberRequest } from './seen_links';

/**
 * Asks for the record of a child whom somebody represents; an agent checks the proof before it opens. After a refusal
 * only the proof has to be given again.
 */
export function RegisterChildPage({ refusedId }: { refusedId: string | null }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const family = useQuery({ ...representedPatientsProvider, enabled: refusedId != null });
  // What the list below shows may have changed, however this ends.
  useWhileOpen(() => () => void holders.invalidateQueries(representedPatientsProvider));
  return (
    <SimplePage title={pickLocalized('Inscrire un enfant', 'Register a child')}>
      {refusedId == null ? (
        <Registration />
      ) : (
        // An empty form would take what she types with it once the answer comes.
        <AsyncContent of={family}>
          {(rows) => <Registration refused={rows.find(({ patient_id }) => patient_id === refusedId)} />}
        </AsyncContent>
      )}
    </SimplePage>
  );
}

function Registration({ refused }: { refused?: RepresentedPatient }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormTask
      key={refused?.patient_id}
      name="register_child"
      about={refused?.patient_id ?? null}
      start={refused}
      submitLabel={pickLocalized('Envoyer pour vérification', 'Send for verification')}
      questions={refused ? anotherProofQuestions : childQuestions}
      isReady={isRegistrationComplete}
      explain={explainRegistration}
      save={async (child, { steps, createOnce, onProgress }) => {
        const proofPath = await FamilyService.storeProof(child.photo, steps, onProgress);
        await createOnce(
          {
            list: representedPatientsProvider,
            rowsOf: (rows) => rows,
            isSame: (row, sent: MinorParams) =>
              row.full_name === sent.p_full_name && row.date_of_birth === sent.p_date_of_birth,
            create: FamilyService.registerMinor,
          },
          {
            p_full_name: child.full_name,
            p_date_of_birth: child.date_of_birth,
            p_relationship: child.relationship,
            p_proof_path: proofPath,
            p_sex: child.sex,
          },
        );
        const family = holders.getQueryData(representedPatientsProvider.queryKey);
        if (family) void rememberRequest(family);
        showMessageSnack(
          pickLocalized(
            'Demande envoyée : un agent va vérifier le lien.',
            'Request sent: an agent will check the link.',
          ),
        );
      }}
    >
      <RegisteredAlready />
    </FormTask>
  );
}
