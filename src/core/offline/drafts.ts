import { signedInUserId, userIdOrNull } from '../backend/stored_session';
import { keptQueue } from './kept_queue';

interface Draft {
  conversation_id: string;
  text: string;
}

const drafts = keptQueue<Draft>('tuvela.connect_drafts.v1');
const latest = new Map<string, string>();
let saving: Promise<unknown> = Promise.resolve();

/** Keeps what somebody is writing, letter by letter: a look into the gallery may leave no memory for the page. */
export function keepDraft(conversationId: string, text: string): void {
  const owner = signedInUserId();
  latest.set(conversationId, text);
  const save = async () => {
    if (latest.get(conversationId) !== text || userIdOrNull() !== owner) return;
    await drafts.change((mine) => {
      const others = mine.filter((draft) => draft.conversation_id !== conversationId);
      return text ? [...others, { conversation_id: conversationId, text }] : others;
    }, owner);
  };
  // On a full phone the text still stands in its field.
  saving = saving.then(save).catch(() => {});
}

/** Empty when there is none. */
export async function readDraft(conversationId: string): Promise<string> {
  await saving;
  const draft = (await drafts.read()).find((each) => each.conversation_id === conversationId);
  return draft?.text ?? '';
}
