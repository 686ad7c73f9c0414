import { Refusal } from '../../core/errors/refusal';
import { loadForms } from '../../core/form/form_dialog';
import { promptText } from '../../core/form/text_prompts';
import { withTimeLimit } from '../../core/platform/time_limit';
import type { PickLocalized } from '../../core/text/language';
import type { EmergencyAlert } from './emergency_alert';
import { findResponderConversation, writeToOther } from './emergency_conversation';

/** In milliseconds. Whoever needs help can write it elsewhere sooner than the fields come. */
const longestWait = 5_000;

/** For whoever comes, where the phone can't tell; answers what was written once it has arrived. */
export async function askForPlace(
  pickLocalized: PickLocalized,
  { clientEventId, earlierConversations }: Pick<EmergencyAlert, 'clientEventId' | 'earlierConversations'>,
): Promise<string | undefined> {
  await withTimeLimit(loadForms(), longestWait);
  /** What was sent, and perhaps arrived: the same words again are the same message. */
  let latest = { text: '', id: '' };
  return promptText({
    keptAs: `place ${clientEventId}`,
    title: pickLocalized('Où êtes-vous ?', 'Where are you?'),
    label: pickLocalized(
      "La rue, le numéro, ce qu'on voit près de vous",
      'The street, the number, what can be seen near you',
    ),
    required: true,
    saveLabel: pickLocalized('Envoyer', 'Send'),
    async send(text) {
      const conversation = await findResponderConversation(earlierConversations);
      if (!conversation) throw new Refusal('CONVERSATION_CLOSED');
      if (latest.text !== text) latest = { text, id: crypto.randomUUID() };
      await writeToOther(conversation, text, latest.id);
    },
  });
}
