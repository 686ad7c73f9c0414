import type { QueryClient } from '@tanstack/react-query';
import IcRoundDeleteOutline from '~icons/ic/round-delete-outline';
import IcRoundEdit from '~icons/ic/round-edit';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../../core/ui/lists/list_row';
import { ConnectOutbox } from './connect_outbox';
import { ConnectService, type ConversationMessage } from './connect_service';
import { changeMessage } from './conversation';
import styles from './message_actions.module.css';
import { longestMessage } from './outbox_entry';
import { reactionText } from './reaction';
import { senderNamesProvider } from './sender_names';

const reactions = ['👍', '❤️', '🙏', '✅', '😮', '😢'];

type Choice = 'edit' | 'retract' | `react:${string}`;

interface MessageActionsSheetProps {
  message: ConversationMessage;
  mine: boolean;
}

function MessageActionsSheet({ message, mine }: MessageActionsSheetProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const choose = (choice: Choice) => () => page.close(choice);
  return (
    <DialogFrame title="Message">
      <div className={styles.reactions}>
        {reactions.map((reaction) => (
          <button key={reaction} type="button" onClick={choose(`react:${reaction}`)}>
            {reaction}
          </button>
        ))}
      </div>
      {mine && message.messageType === 'TEXT' && (
        <ListRow
          leading={<IcRoundEdit />}
          title={pickLocalized('Modifier', 'Edit')}
          onPress={choose('edit')}
        />
      )}
      {mine && (
        <ListRow
          leading={<IcRoundDeleteOutline />}
          title={pickLocalized('Retirer le message', 'Withdraw message')}
          onPress={choose('retract')}
        />
      )}
    </DialogFrame>
  );
}

const editQuestions = [
  {
    kind: 'text',
    name: 'body',
    label: ['Votre message', 'Your message'],
    lines: 5,
    most: longestMessage,
  },
] as const satisfies Questions;

interface EditMessageDialogProps {
  message: ConversationMessage;
  save: (body: string) => Promise<unknown>;
}

function EditMessageDialog({ message: { id, body }, save }: EditMessageDialogProps) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="edited message"
      about={id}
      title={pickLocalized('Modifier', 'Edit')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={editQuestions}
      start={{ body }}
      isReady={(answers) => answers.body !== ''}
      save={(answers) => save(answers.body)}
    />
  );
}

/** Offers what can be done with a message, and does it. */
export async function openMessageActions(
  holders: QueryClient,
  conversationId: string,
  message: ConversationMessage,
  mine: boolean,
): Promise<void> {
  const { id } = message;
  const choice = await pushView<Choice>(<MessageActionsSheet message={message} mine={mine} />, 'sheet');
  if (!choice) return;
  try {
    if (choice === 'edit') {
      const save = async (body: string) => {
        await ConnectService.editMessage(id, body);
        await changeMessage(holders, conversationId, { id, body, edited: true });
      };
      await pushView(<EditMessageDialog message={message} save={save} />, 'dialog');
    } else if (choice === 'retract') {
      await ConnectService.withdrawMessage(id);
      await changeMessage(holders, conversationId, { id, withdrawn: true });
    } else {
      const emoji = choice.slice('react:'.length);
      // Nobody reads it there: the others learn of it by the message.
      void ConnectService.reactToMessage(id, emoji).catch(() => {});
      const names = holders.getQueryData(senderNamesProvider(conversationId).queryKey)?.data;
      const reaction = reactionText(emoji, message, names?.[message.senderUserId]);
      await ConnectOutbox.enqueueText(conversationId, reaction);
      void ConnectOutbox.flush();
    }
  } catch (failure) {
    showErrorSnack(failure);
  }
}
