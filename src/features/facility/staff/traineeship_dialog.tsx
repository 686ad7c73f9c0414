/*
 * Closes a traineeship, with an optional evaluation and, if ticked, a certificate. The end date
 * goes into the form only to decide whether a note about the certificate shows; the call itself
 * sends just the declaration's id and the two answers. If the backend refuses with `NOT_ALLOWED`,
 * the same sentence as in the note explains it.
 */
import type { StaffDeclarationDetail } from '../../../../contract/facility/staff_declarations';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { explainStaffRefusal } from './staff_words';

/**
 * ISO dates sort as text in the order of time, so comparing the strings is enough. The comparison
 * is strict: a traineeship that ends today no longer counts as running.
 */
const isStillRunning = ({ endsOn }: JsonMap) => textOf(endsOn) > formatIsoDate(localNow());

const isTooEarly: Wording = [
  "L'attestation peut être délivrée une fois la période terminée.",
  'The certificate can be issued once the period has finished.',
];

/**
 * `endsOn` is never shown, but has to be listed for `when` to read it. The note only informs: the
 * consent can still be ticked while it shows, and the decision lies with the backend.
 */
const questions = [
  { kind: 'own', name: 'endsOn', view: null },
  {
    kind: 'text',
    name: 'evaluation',
    label: ['Évaluation administrative', 'Administrative evaluation'],
    lines: 3,
  },
  {
    kind: 'consent',
    name: 'certificate',
    label: [
      'Délivrer une attestation de stage (période terminée)',
      'Issue a traineeship certificate (period finished)',
    ],
  },
  { kind: 'note', text: isTooEarly, when: isStillRunning },
] as const satisfies Questions;

/**
 * `NOT_ALLOWED` gets its own sentence in this dialog, and other refusals are passed on to
 * `explainStaffRefusal`.
 */
export function TraineeshipDialog({ detail, name }: { detail: StaffDeclarationDetail; name: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="close_traineeship"
      about={detail.id}
      title={pickLocalized('Clôturer le stage', 'Close the traineeship')}
      saveLabel={pickLocalized('Clôturer', 'Close')}
      questions={questions}
      start={{ endsOn: detail.ends_on }}
      explain={refusalSentences({ NOT_ALLOWED: isTooEarly }, explainStaffRefusal)}
      save={({ evaluation, certificate }) =>
        callAppRpc('close_traineeship', {
          p_declaration: detail.id,
          p_evaluation: evaluation,
          p_certificate: certificate,
        })
      }
    >
      <p>{name}</p>
    </FormDialog>
  );
}
