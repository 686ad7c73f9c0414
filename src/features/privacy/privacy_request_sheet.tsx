import { longestRequestDetails, type PrivacyRequestKind } from '../../../contract/privacy';
import { callAppRpc } from '../../core/backend/backend';
import { consultationErrorMessage } from '../../core/errors/consultation_error';
import { given } from '../../core/form/answers';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import type { Sending } from '../../core/form/use_questions';
import { showMessageSnack } from '../../core/navigation/snack';
import { pickLocalized, usePickLocalized } from '../../core/text/language';
import { privacyCentreProvider } from './privacy';
import { privacyRequestKinds } from './privacy_words';

const kindQuestion = [
  {
    kind: 'select',
    look: 'rows',
    name: 'kind',
    label: ['Que demandez-vous ?', 'What do you ask for?'],
    options: privacyRequestKinds.options,
    assumed: 'ACCESS_COPY',
  },
] as const satisfies Questions;

const questions = [
  ...kindQuestion,
  {
    kind: 'note',
    text: [
      "Les informations médicales déjà inscrites doivent être conservées : la suppression peut être refusée pour cette raison, réponse motivée à l'appui.",
      'Medical information already recorded must be kept: deletion may be refused for this reason, with a written explanation.',
    ],
    when: given(kindQuestion, ({ kind }) => kind === 'DELETE_DATA'),
  },
  {
    kind: 'note',
    text: [
      "Il s'agit d'une utilisation de vos données, pas d'un traitement médical.",
      'This is about a use of your data, not about medical treatment.',
    ],
    when: given(kindQuestion, ({ kind }) => kind === 'OBJECT'),
  },
  {
    kind: 'text',
    name: 'details',
    label: ['Précisions (facultatif)', 'Details (optional)'],
    lines: 3,
    most: longestRequestDetails,
    isCounted: true,
  },
] as const satisfies Questions;

interface SentRequest {
  kind: PrivacyRequestKind;
  details: string | null;
}

async function submitPrivacyRequest(
  patientId: string | null,
  createOnce: Sending['createOnce'],
  request: SentRequest,
) {
  await createOnce(
    {
      list: privacyCentreProvider(patientId),
      rowsOf: ({ requests }) => requests ?? [],
      isSame: (row, sent: SentRequest) => row.kind === sent.kind && row.details === sent.details,
      create: ({ kind, details }) =>
        callAppRpc('submit_privacy_request', {
          p_patient: patientId,
          p_kind: kind,
          p_target_type: null,
          p_target_id: null,
          p_details: details,
        }),
    },
    request,
  );
  showMessageSnack(
    pickLocalized('Demande envoyée : vous recevrez une réponse.', 'Request sent: you will get an answer.'),
  );
}

interface PrivacyRequestSheetProps {
  patientId: string | null;
  /** Whose data it is, when it isn't the reader's own. */
  name?: string;
  /** What is chosen from the start, where the page before has led to it. */
  kind?: PrivacyRequestKind;
}

/** Asks Tuvela to do something with a patient's data. */
export function PrivacyRequestSheet({ patientId, name, kind: chosen }: PrivacyRequestSheetProps) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="privacy_request"
      about={patientId}
      title={pickLocalized('Faire une demande', 'Make a request')}
      subject={name}
      saveLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      questions={questions}
      start={chosen && { kind: chosen }}
      explain={consultationErrorMessage}
      save={({ kind, details }, { createOnce }) =>
        submitPrivacyRequest(patientId, createOnce, { kind, details: details || null })
      }
    />
  );
}

const mistakeQuestions = [
  {
    kind: 'text',
    name: 'mistake',
    label: ['Ce qui est faux', 'What is wrong'],
    required: true,
    lines: 3,
    most: longestRequestDetails,
  },
] as const satisfies Questions;

export interface Mistake {
  patientId: string;
  /** Whose record it is, when it isn't the reader's own. */
  name: string | undefined;
  /** What was written there by mistake, perhaps about another child. */
  what: string;
}

/** Nobody takes anything out of a record herself: Tuvela marks it as wrong, and all who rely on it see that. */
export function CorrectionSheet({ patientId, name, what }: Mistake) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="correction"
      about={`${patientId} ${what}`}
      title={pickLocalized('Corriger une information', 'Correct information')}
      subject={name}
      saveLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      questions={mistakeQuestions}
      start={{ mistake: pickLocalized(`Noté par erreur : ${what}`, `Noted by mistake: ${what}`) }}
      explain={consultationErrorMessage}
      save={({ mistake }, { createOnce }) =>
        submitPrivacyRequest(patientId, createOnce, { kind: 'RECTIFY', details: mistake })
      }
    />
  );
}
