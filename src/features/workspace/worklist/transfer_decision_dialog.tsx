import { useQuery, useQueryClient } from '@tanstack/react-query';
import { authorisedPatientsProvider } from '../../../core/account/authorised_patients';
import type { WorklistItem } from '../../../core/account/professional_worklist';
import { workspaceAccessProvider } from '../../../core/account/workspace_access';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { promptForNote } from '../../../core/form/text_prompts';
import { usePage } from '../../../core/navigation/page_context';
import { push, pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { useWording } from '../../../core/text/wording';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { useSaving } from '../../../core/ui/dialogs/use_saving';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { rereadAlerts } from '../tasks/clinical_alerts';
import { departmentBoardProvider } from '../ward/ward_board';
import { transferProvider } from './transfer_brief';
import styles from './transfer_decision_dialog.module.css';

const sexes = vocabulary({
  FEMALE: ['Féminin', 'Female'],
  MALE: ['Masculin', 'Male'],
  INTERSEX: ['Intersexe', 'Intersex'],
  UNDISCLOSED: '—',
});

const explainDecision = refusalSentences({
  ALREADY_DECIDED: [
    "Un confrère a déjà répondu à cette demande : vous n'avez plus rien à faire.",
    'A colleague has already answered this request: there is nothing left for you to do.',
  ],
});

export const promptTransferDecision = (item: WorklistItem): void =>
  void pushView(<TransferDecisionDialog item={item} />, 'dialog');

const decideTransfer = (
  transferId: string,
  accept: boolean,
  department: string | null = null,
  note: string | null = null,
) =>
  callAppRpc('decide_transfer', {
    p_transfer: transferId,
    p_accept: accept,
    p_department: department,
    p_note: note,
  });

/** Another facility asks whether the department takes a patient. She isn't named before she is admitted. */
function TransferDecisionDialog({ item }: { item: WorklistItem }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const transfer = useQuery(transferProvider(item));
  const departments = useQuery(workspaceAccessProvider).data?.departments;
  const { busy, failure, run } = useSaving();

  const decide = async (accept: boolean, department: string | null, note: string | null) => {
    try {
      await decideTransfer(item.itemId, accept, department, note);
      if (department) {
        showMessageSnack(pickLocalized('Patient admis.', 'Patient admitted.'), {
          label: pickLocalized('Voir le service', 'See the department'),
          onPress: () => void push(`/pro/department/${encodeURIComponent(department)}`),
        });
      } else showMessageSnack(pickLocalized('Demande refusée.', 'Request declined.'));
    } finally {
      // Whoever takes a patient in learns at once what is dangerous.
      rereadAlerts(holders);
      if (department) {
        void holders.invalidateQueries(departmentBoardProvider(department));
        void holders.invalidateQueries(authorisedPatientsProvider);
      }
    }
  };
  const decline = async () => {
    const reason = await promptForNote({
      keptAs: `transfer ${item.itemId}`,
      title: pickLocalized('Refuser', 'Decline'),
      about: item.patientLabel ?? undefined,
      label: pickLocalized('Motif (obligatoire)', 'Reason (required)'),
      required: true,
      explain: explainDecision,
      send: (note) => decide(false, null, note),
    });
    if (reason) page.close();
  };
  return (
    <DialogFrame title={pickLocalized('Demande de transfert', 'Transfer request')}>
      <AsyncContent of={transfer}>
        {({ reason, age, sex, target }) => (
          <>
            {/* Somebody may work in several, and the request name none. */}
            <strong>{departments?.find(({ departmentId }) => departmentId === target)?.name}</strong>
            <p className={styles.brief}>
              {pickLocalized(
                `Motif : ${reason}\nÂge : ${age} · Sexe : ${sexes.label(pickLocalized, sex)}`,
                `Reason: ${reason}\nAge: ${age} · Sex: ${sexes.label(pickLocalized, sex)}`,
              )}
            </p>
            {failure !== null && <ErrorBanner message={text(explainDecision(failure))} />}
            <div className={buttons.pair}>
              <OutlinedButton label={pickLocalized('Refuser', 'Decline')} disabled={busy} onPress={decline} />
              <PrimaryButton
                label={pickLocalized('Accepter et admettre', 'Accept and admit')}
                busy={busy}
                disabled={target == null}
                onPress={() => run(() => decide(true, target, null))}
              />
            </div>
          </>
        )}
      </AsyncContent>
    </DialogFrame>
  );
}
