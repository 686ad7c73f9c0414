import { foldForSearch } from '../../../core/text/fold_for_search';

export const wordsOf = (text: string | null): string[] =>
  foldForSearch(text ?? '').match(/[\p{L}\d'’]+/gu) ?? [];

/** A facility may write a name in another order than its bearer, and without her middle one. */
export function isSamePerson(one: string | null, other: string | null): boolean {
  const [shorter = [], longer = []] = [wordsOf(one), wordsOf(other)].sort((a, b) => a.length - b.length);
  return shorter.length > 1 && shorter.every((word) => longer.includes(word));
}
