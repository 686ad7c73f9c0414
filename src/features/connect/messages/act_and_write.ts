import { toAppError } from '../../../core/errors/app_error';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { ConnectOutbox } from './connect_outbox';
import { ConnectService } from './connect_service';

const longestAnswer = 10_000;

interface ToldStep {
  openConversation: () => Promise<string>;
  act: () => Promise<unknown>;
  /** What the other side reads once it is done. */
  text: string;
}

/** Null where the backend lets nobody write to them. */
const unlessLost = <Answer>(work: Promise<Answer>): Promise<Answer | null> =>
  work.catch((failure) => {
    if (toAppError(failure).kind === 'network') throw failure;
    return null;
  });

/**
 * Does something of which somebody else has to read, and answers whether the text is on its way to them. The
 * conversation is opened first: what has ended may open none, and without a network nothing is done at all.
 */
export async function actAndWrite({ openConversation, act, text }: ToldStep): Promise<boolean> {
  const conversation = await unlessLost(openConversation());
  await act();
  if (!conversation) return false;
  const messageId = crypto.randomUUID();
  try {
    const sending = ConnectService.sendTextMessage(conversation, text, messageId);
    return (await unlessLost(withTimeLimit(sending, longestAnswer))) != null;
  } catch {
    return ConnectOutbox.enqueueText(conversation, text, messageId).then(
      () => true,
      () => false,
    );
  }
}
