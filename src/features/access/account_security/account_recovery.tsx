import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import {
  longestRecoveryMessage,
  type RecoveryReason,
  type RecoveryRequestRow,
} from '../../../../contract/access/account_security';
import { callAppRpc } from '../../../core/backend/backend';
import { Refusal, refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import type { Sending } from '../../../core/form/use_questions';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { identityOverviewProvider, isOpenRequest } from './identity_overview';

/** Asks an agent to give the person an account back that she can't open any more. */
export const requestAccountRecovery = (reason: RecoveryReason): Promise<void> =>
  pushView<void>(<AccountRecoveryDialog reason={reason} />, 'dialog');

export const cancelAccountRecovery = ({ id }: RecoveryRequestRow): Promise<null> =>
  callAppRpc('cancel_account_recovery', { p_id: id });

const questions = [
  {
    kind: 'note',
    text: [
      "Un agent Tuvela vérifie votre identité avant tout rattachement. Vous ne verrez aucune information de l'autre compte avant cette vérification.",
      'A Tuvela agent checks your identity before anything is linked. You will not see any detail of the other account before this check.',
    ],
  },
  {
    kind: 'text',
    name: 'message',
    label: ['Votre message', 'Your message'],
    hint: [
      "Expliquez brièvement (ancien numéro, date d'inscription…)",
      'Explain briefly (former number, sign-up date…)',
    ],
    lines: 3,
    most: longestRecoveryMessage,
    asTyped: true,
  },
] as const satisfies Questions;

/** Unless an agent has decided meanwhile. Of an earlier try only the answer may have been lost. */
async function takeBack(holders: QueryClient, { id }: RecoveryRequestRow): Promise<void> {
  const { recovery_requests } = await holders.fetchQuery({ ...identityOverviewProvider, staleTime: 0 });
  const now = recovery_requests?.find((request) => request.id === id);
  if (now?.status === 'APPROVED' || now?.status === 'REJECTED') throw new Refusal('ALREADY_DECIDED');
  if (now && isOpenRequest(now)) await cancelAccountRecovery(now);
}

function useRecoveryRequest(reason: RecoveryReason, answered?: RecoveryRequestRow) {
  const holders = useQueryClient();
  const pickLocalized = usePickLocalized();
  return async (message: string, { steps, createOnce }: Sending) => {
    // Nobody can add to a request, or have two: the new one takes its place.
    if (answered) await steps.once('cancel', answered.id, () => takeBack(holders, answered));
    await createOnce(
      {
        list: identityOverviewProvider,
        rowsOf: ({ recovery_requests }) => recovery_requests ?? [],
        // There is never more than one open request, whatever its message.
        isSame: isOpenRequest,
        create: (p_message: string) =>
          callAppRpc('request_account_recovery', { p_reason: reason, p_message }),
      },
      message,
    );
    void holders.invalidateQueries(identityOverviewProvider);
    showMessageSnack(
      pickLocalized("Demande envoyée : un agent va l'examiner.", 'Request sent: an agent will review it.'),
    );
  };
}

const explain = refusalSentences({
  ALREADY_DECIDED: [
    'Un agent a décidé entre-temps : fermez pour voir sa réponse.',
    'An agent has decided in the meantime: close this to see the answer.',
  ],
  RECOVERY_ALREADY_REQUESTED: [
    'Une autre demande est déjà ouverte. Attendez la réponse, ou annulez-la dans « Identité et sécurité du compte ».',
    'Another request is already open. Wait for the answer, or cancel it in “Identity and account security”.',
  ],
});

function AccountRecoveryDialog({ reason }: { reason: RecoveryReason }) {
  const pickLocalized = usePickLocalized();
  const request = useRecoveryRequest(reason);
  return (
    <FormDialog
      name="account_recovery"
      about={reason}
      title={pickLocalized('Récupérer mon compte', 'Recover my account')}
      saveLabel={pickLocalized('Envoyer', 'Send')}
      questions={questions}
      explain={explain}
      save={({ message }, saving) => request(message, saving)}
    />
  );
}

interface AgentAnswerProps {
  request: RecoveryRequestRow;
  /** Why somebody asks where she is: a request doesn't tell for what it was made. */
  reason: RecoveryReason;
}

/** Answers an agent who has asked for more. */
export const answerAgent = (answered: AgentAnswerProps): Promise<void> =>
  pushView<void>(<AgentAnswerDialog {...answered} />, 'dialog');

const agentQuestions = [
  {
    kind: 'text',
    name: 'message',
    label: ['Votre réponse', 'Your answer'],
    lines: 3,
    // The sentence before it takes the rest.
    most: longestRecoveryMessage - 100,
    required: true,
  },
] as const satisfies Questions;

/** As much of a question as has room beside the longest answer. */
const longestQuote = 80;

function AgentAnswerDialog({ request, reason }: AgentAnswerProps) {
  const pickLocalized = usePickLocalized();
  const send = useRecoveryRequest(reason, request);
  const asked = request.user_note ?? '';
  const quote = asked.length > longestQuote ? `${asked.slice(0, longestQuote - 1)}…` : asked;
  const quoting = (message: string) =>
    asked
      ? pickLocalized(`Réponse à « ${quote} » : ${message}`, `Answer to “${quote}”: ${message}`)
      : message;
  return (
    <FormDialog
      // Should only the former request be gone, what she has typed waits where she asks anew.
      name="account_recovery"
      about={reason}
      title={pickLocalized("Répondre à l'agent", 'Answer the agent')}
      saveLabel={pickLocalized('Envoyer', 'Send')}
      questions={agentQuestions}
      explain={explain}
      save={({ message }, saving) => send(quoting(message), saving)}
    >
      <p>{asked}</p>
    </FormDialog>
  );
}

/** Asks an agent to forget the authenticator application that stayed on a phone she no longer has. */
export const requestNewAuthenticator = (): Promise<void> =>
  pushView<void>(<LostAuthenticatorDialog />, 'dialog');

const authenticatorQuestions = [
  {
    kind: 'note',
    text: [
      "Un agent Tuvela vérifie que c'est bien vous, puis retire l'ancienne application d'authentification. Vous recevrez la réponse par e-mail. Revenez ensuite ici pour relier l'application de votre nouveau téléphone.",
      'A Tuvela agent checks that it is really you, then removes the former authenticator app. You will get the answer by email. Then come back here to link the app on your new phone.',
    ],
  },
  {
    kind: 'text',
    name: 'message',
    label: ['Votre message', 'Your message'],
    hint: ['Ex. : téléphone volé lundi', 'E.g. phone stolen on Monday'],
    lines: 2,
    most: 400,
  },
] as const satisfies Questions;

function LostAuthenticatorDialog() {
  const pickLocalized = usePickLocalized();
  const request = useRecoveryRequest('LOST_PHONE');
  return (
    <FormDialog
      name="lost_authenticator"
      about={null}
      title={pickLocalized("J'ai changé de téléphone", 'I changed phones')}
      saveLabel={pickLocalized('Envoyer', 'Send')}
      questions={authenticatorQuestions}
      explain={explain}
      save={({ message }, saving) => {
        const lost = pickLocalized(
          "Je n'ai plus mon application d'authentification.",
          'I no longer have my authenticator app.',
        );
        return request(`${lost} ${message}`.trim(), saving);
      }}
    />
  );
}
