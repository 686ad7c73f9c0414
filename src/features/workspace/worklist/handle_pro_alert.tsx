import type { QueryClient } from '@tanstack/react-query';
import { patientLocation, substituteLocation } from '../../../core/account/patient_location';
import type { WorklistItem } from '../../../core/account/professional_worklist';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { promptForNote } from '../../../core/form/text_prompts';
import { push } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import type { PickLocalized } from '../../../core/text/language';
import { finishAlert } from '../tasks/clinical_alerts';
import { AboutAlert } from './alert_reason';
import { sendAssessment } from './send_assessment';
import { promptTransferDecision } from './transfer_decision_dialog';
import { worklistKindLabel } from './worklist_words';

const explainReview = refusalSentences({
  ALREADY_DECIDED: [
    "Un collègue a déjà évalué cet effet indésirable. Ce que vous avez écrit n'est pas enregistré.",
    'A colleague has already assessed this side effect. What you wrote has not been saved.',
  ],
});

/** The value that raised an alert, beside what was agreed for the patient. */
function describeReading(pickLocalized: PickLocalized, detail: WorklistItem['detail']): string {
  const { value, unit, low_threshold: low, high_threshold: high } = detail;
  const text = (part: unknown) => String(part ?? '—');
  return pickLocalized(
    `Valeur ${text(value)} ${unit ?? ''} ; seuils fixés : bas ${text(low)}, haut ${text(high)}.`,
    `Value ${text(value)} ${unit ?? ''}; set thresholds: low ${text(low)}, high ${text(high)}.`,
  );
}

/** Opens what fits to an item: its page, the decision it waits for, or a note with which it is done. */
export function handleProAlert(item: WorklistItem, holders: QueryClient, pickLocalized: PickLocalized): void {
  const { kind, itemId, patientId, patientLabel, detail } = item;
  const title = worklistKindLabel(pickLocalized, kind);
  const actionTaken = pickLocalized(
    'Note (facultative) : action entreprise',
    'Note (optional): action taken',
  );

  /** Asks for a note and sends it. The item has then left the list, and the alert every other one. */
  const runWorklistAlertAction = (
    label: string,
    send: (note: string) => Promise<unknown>,
    required = false,
  ) =>
    void promptForNote({
      keptAs: `alert ${itemId}`,
      title,
      about: <AboutAlert item={item} />,
      label,
      required,
      explain: explainReview,
      async send(note) {
        await send(note);
        finishAlert(holders, { patientId, label: patientLabel });
      },
    });
  const seen = (note: string) => ({ p_alert: itemId, p_note: note || null });

  switch (kind) {
    case 'EMERGENCY':
    case 'EMERGENCY_IN_PROGRESS':
      void push('/pro/responder');
      break;
    case 'CRITICAL_LAB_RESULT':
      runWorklistAlertAction(actionTaken, (note) => callAppRpc('acknowledge_critical_result', seen(note)));
      break;
    case 'MEASUREMENT_ALERT':
      runWorklistAlertAction(describeReading(pickLocalized, detail), (note) =>
        callAppRpc('acknowledge_measurement_alert', { ...seen(note), p_resolve: false }),
      );
      break;
    case 'ADHERENCE_ALERT':
      runWorklistAlertAction(actionTaken, (note) => callAppRpc('acknowledge_adherence_alert', seen(note)));
      break;
    case 'ADVERSE_EVENT':
      runWorklistAlertAction(
        pickLocalized('Votre évaluation (obligatoire)', 'Your assessment (required)'),
        (note) => sendAssessment(item, note, pickLocalized),
        true,
      );
      break;
    case 'TRANSFER_REQUEST':
      promptTransferDecision(item);
      break;
    case 'SUBSTITUTION_REQUEST':
      if (patientId) void push(substituteLocation(patientId, patientLabel ?? '', itemId));
      break;
    case 'SPECIMEN_RECOLLECT':
    case 'SPECIMEN_REJECTED':
      if (patientId) void push(patientLocation(patientId, patientLabel ?? ''));
      break;
    default:
      showMessageSnack(
        pickLocalized(
          "Traitez cette demande depuis l'espace de prescription (bientôt dans l'application).",
          'Handle this request from the prescribing space (coming to the app).',
        ),
      );
  }
}
