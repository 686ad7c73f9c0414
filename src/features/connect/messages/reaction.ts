import type { ConversationMessage } from './connect_service';

const longestQuote = 60;

/** A reaction as the other one reads it: with the words that it answers. */
export function reactionText(reaction: string, { body }: Pick<ConversationMessage, 'body'>): string {
  const [line = ''] = body.trim().split('\n');
  if (line === '') return reaction;
  const quote = line.length > longestQuote ? `${line.slice(0, longestQuote).trimEnd()}…` : line;
  return `${reaction} « ${quote} »`;
}
