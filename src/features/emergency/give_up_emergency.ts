import type { WorklistItem } from '../../core/account/professional_worklist';
import { Refusal, refusalSentences } from '../../core/errors/refusal';
import type { PickLocalized } from '../../core/text/language';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { writeToOther } from './emergency_conversation';
import { explainEmergency } from './emergency_words';
import { WorkspaceActions } from './workspace_actions';

const explainGivingUp = refusalSentences(
  {
    CONVERSATION_CLOSED: [
      "Ce message ne peut pas partir d'ici. Écrivez à la personne ou appelez-la dans Tuvela Connect, puis clôturez.",
      "This message can't be sent from here. Write to the person or call them in Tuvela Connect, then close.",
    ],
  },
  explainEmergency,
);

/** Whoever waits for a responder who can't come any more reads so before the emergency ends. */
export function giveUpEmergency(
  pickLocalized: PickLocalized,
  { itemId }: WorklistItem,
  name: string,
  findConversation: () => Promise<string | undefined>,
): Promise<boolean> {
  const messageId = crypto.randomUUID();
  const message = pickLocalized(
    'Je ne peux plus venir. Appelez les secours et lancez une nouvelle alerte dans Tuvela.',
    "I can't come any more. Call emergency services and raise a new alert in Tuvela.",
  );
  return confirmAction({
    title: pickLocalized('Vous ne pouvez plus venir ?', "You can't come any more?"),
    about: name,
    text: pickLocalized(
      `La personne reçoit ce message, puis l'urgence est clôturée : « ${message} »`,
      `The person gets this message, then the emergency is closed: "${message}"`,
    ),
    confirmLabel: pickLocalized('Envoyer et clôturer', 'Send and close'),
    danger: true,
    explain: explainGivingUp,
    async act() {
      const conversation = await findConversation();
      if (!conversation) throw new Refusal('CONVERSATION_CLOSED');
      await writeToOther(conversation, message, messageId);
      await WorkspaceActions.updateEmergencyStatus(itemId, 'CLOSED', message);
    },
  });
}
