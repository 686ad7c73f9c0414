import type { ConversationMessage } from './connect_service';

const longestQuote = 60;

/** A reaction as the others read it: with the words that it answers, and among several people with who wrote them. */
export function reactionText(
  reaction: string,
  { body }: Pick<ConversationMessage, 'body'>,
  sender = '',
): string {
  const [line = ''] = body.trim().split('\n');
  if (line === '') return reaction;
  const quote = line.length > longestQuote ? `${line.slice(0, longestQuote).trimEnd()}…` : line;
  return `${reaction} ${sender && `${sender} : `}« ${quote} »`;
}
