import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  type StaffDeclarationDetail,
  type SubmissionVerdict,
  shortestException,
} from '../../../../contract/facility/staff_declarations';
import { callAppRpc } from '../../../core/backend/backend';
import { Refusal, refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop, pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { reloadStaff } from './staff';
import { explainStaffRefusal, submissionFieldLabel } from './staff_words';

const submitDeclaration = (
  p_declaration: string,
  p_exception_reason: string | null,
): Promise<SubmissionVerdict> =>
  callAppRpc('submit_staff_declaration', { p_declaration, p_exception_reason });

/** Sends the declaration to be reviewed, or says what it still lacks. */
export function useSubmission({ id }: StaffDeclarationDetail) {
  const holders = useQueryClient();
  const page = usePage();
  const text = useWording();
  const [isBusy, setBusy] = useState(false);
  return {
    isBusy,
    async submit() {
      setBusy(true);
      try {
        const verdict = await submitDeclaration(id, null);
        if (verdict.ok !== true && isPageOnTop(page)) {
          await pushView(<LackingView id={id} verdict={verdict} />, 'dialog');
        }
      } catch (failure) {
        if (isPageOnTop(page)) showMessageSnack(text(explainStaffRefusal(failure)));
      } finally {
        setBusy(false);
        reloadStaff(holders);
      }
    },
  };
}

const exceptionQuestions = [
  {
    kind: 'text',
    name: 'reason',
    label: [
      `Motif de l'exception (${shortestException} caractères au moins)`,
      `Exception reason (${shortestException}+ characters)`,
    ],
    lines: 3,
    required: true,
    fewest: shortestException,
    missing: [
      `Écrivez au moins ${shortestException} caractères.`,
      `Write at least ${shortestException} characters.`,
    ],
  },
] as const satisfies Questions;

const explainException = refusalSentences(
  {
    REASON_REQUIRED: [
      'Motif trop court : exception non enregistrée.',
      'Reason too short: exception not recorded.',
    ],
  },
  explainStaffRefusal,
);

function Lacking({ verdict, pickLocalized }: { verdict: SubmissionVerdict; pickLocalized: PickLocalized }) {
  const fields = (verdict.missing_fields ?? []).map((field) => submissionFieldLabel(pickLocalized, field));
  const papers = (verdict.missing_documents ?? []).map(({ label_fr, label_en }) =>
    pickLocalized(label_fr, label_en),
  );
  return (
    <>
      {fields.length > 0 && (
        <LabelValueLine
          label={pickLocalized('Champs à compléter', 'Fields to complete')}
          value={fields.join(', ')}
        />
      )}
      {papers.length > 0 && (
        <LabelValueLine
          label={pickLocalized('Pièces obligatoires manquantes', 'Missing mandatory documents')}
          value={papers.join(', ')}
        />
      )}
    </>
  );
}

function LackingView({ id, verdict }: { id: string; verdict: SubmissionVerdict }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const title = pickLocalized('Soumission impossible', 'Cannot submit');
  const completeFirst = pickLocalized("Compléter d'abord", 'Complete first');
  const lacking = <Lacking verdict={verdict} pickLocalized={pickLocalized} />;
  const mayBeException = !verdict.missing_fields?.length && Boolean(verdict.missing_documents?.length);
  if (!mayBeException) {
    return (
      <DialogFrame
        title={title}
        actions={<PrimaryButton label={completeFirst} onPress={() => page.close()} />}
      >
        {lacking}
      </DialogFrame>
    );
  }
  return (
    <FormDialog
      name="staff_exception"
      about={id}
      title={title}
      cancelLabel={completeFirst}
      saveLabel={pickLocalized('Soumettre avec exception', 'Submit with exception')}
      questions={exceptionQuestions}
      explain={explainException}
      save={async ({ reason }) => {
        const answer = await submitDeclaration(id, reason);
        if (answer.ok !== true) throw new Refusal('REASON_REQUIRED');
      }}
    >
      {lacking}
      <p>
        {pickLocalized(
          'Exception (exceptionnelle) : motif détaillé, tracé et signalé aux autres responsables.',
          'Exception (exceptional): detailed reason, recorded and reported to the other managers.',
        )}
      </p>
    </FormDialog>
  );
}
