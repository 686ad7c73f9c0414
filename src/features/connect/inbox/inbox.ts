import { queryOptions } from '@tanstack/react-query';
import type { AnswerOf } from '../../../../contract/backend';
import type { ConversationProcedures, InboxAnswer } from '../../../../contract/connect/conversations';
import type { CallSummary } from '../../../../contract/connect/messages';
import { callAppRpc } from '../../../core/backend/backend';
import { fieldsOf, type JsonMap, requireJsonMapList, toJsonMapOrNull } from '../../../core/backend/json_map';
import { keptCopy, onlyOne } from '../../../core/offline/kept_copy';

/** One conversation as the list shows it. */
export interface InboxRow {
  id: string;
  /** What it is about; see `conversationKindLabel`. */
  context: string;
  subject: string;
  isClosed: boolean;
  lastMessageAt: string | null;
  unread: number;
  hasPatient: boolean;
  otherName: string | null;
  /** In the bucket "profile-photos". */
  otherPhoto: string | null;
  /** Null when nobody knows. */
  otherAvailable: boolean | null;
  lastCall: CallSummary | null;
}

const isMap = (value: unknown): value is JsonMap =>
  typeof value === 'object' && value != null && !Array.isArray(value);

function toInboxRow(element: JsonMap): InboxRow {
  const row = toJsonMapOrNull(element.my_inbox) ?? element;
  const fields = fieldsOf<InboxAnswer>(row);
  const isAvailable = row.other_available;
  const lastCall = isMap(row.last_call) ? row.last_call : null;
  return {
    id: fields.requiredText('id'),
    context: fields.requiredText('context'),
    subject: fields.requiredText('subject'),
    isClosed: fields.requiredText('status') === 'CLOSED',
    lastMessageAt: fields.text('last_message_at'),
    unread: Math.trunc(fields.number('unread') ?? 0),
    hasPatient: fields.flag('has_patient'),
    otherName: fields.text('other_name'),
    otherPhoto: fields.text('other_photo'),
    otherAvailable: typeof isAvailable === 'boolean' ? isAvailable : null,
    lastCall: lastCall && {
      mine: lastCall.mine === true,
      status: String(lastCall.status),
      type: String(lastCall.type),
    },
  };
}

/** In the order of the backend. A row that can't be understood makes the whole answer unusable. */
export const readInbox = (answer: unknown): InboxRow[] => requireJsonMapList(answer).map(toInboxRow);

/** The conversations of the signed-in person. They lead to what waits to be sent, so a copy stays on this phone. */
export const inboxProvider = queryOptions({
  queryKey: ['my_inbox'],
  queryFn: keptCopy('inbox', async () => readInbox(await callAppRpc('my_inbox')), onlyOne),
});

export type InboxFilter = 'ALL' | 'UNREAD' | 'PATIENTS';

const passes: Record<InboxFilter, (row: InboxRow) => boolean> = {
  ALL: () => true,
  UNREAD: ({ unread }) => unread > 0,
  PATIENTS: ({ hasPatient }) => hasPatient,
};

export const filterInbox = (rows: readonly InboxRow[], filter: InboxFilter): InboxRow[] =>
  rows.filter(passes[filter]);

interface ConversationSearchHit {
  id: string;
  title: string;
  subtitle: string | null;
}

/** The conversations in which something holds the text. */
export const conversationSearchProvider = (text: string) =>
  queryOptions({
    queryKey: ['search_connect', text],
    queryFn: async (): Promise<ConversationSearchHit[]> =>
      requireJsonMapList(await callAppRpc('search_connect', { p_query: text })).map((hit) => {
        const fields = fieldsOf<AnswerOf<ConversationProcedures['search_connect']>[number]>(hit);
        return {
          id: fields.requiredText('conversation_id'),
          title: fields.requiredText('subject'),
          subtitle: fields.text('snippet'),
        };
      }),
  });
