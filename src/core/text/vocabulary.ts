import { type ComponentType, createElement, type ReactNode } from 'react';
import type { PickLocalized } from './language';
import type { Tone } from './tone';
import { type Wording, wordingText } from './wording';

/** What a code means: in both languages and, where it is shown with them, in which colour and with which icon. */
type Word = Wording | readonly [french: string, english: string, tone: Tone, icon?: ComponentType];

interface Meaning {
  wording: Wording;
  tone: Tone;
  icon?: ComponentType;
}

function meaningOf(word: Word): Meaning {
  if (typeof word === 'string') return { wording: word, tone: 'grey' };
  const [french, english, tone = 'grey', icon]: readonly [string, string, Tone?, ComponentType?] = word;
  return { wording: [french, english], tone, icon };
}

/**
 * The words for the codes of one kind, in the order in which they are offered. The backend may be newer than this
 * build: a code that isn't listed is shown as `otherwise` says, by another code or by words of its own, else as it is.
 */
export function vocabulary<Code extends string>(
  words: Readonly<Record<Code, Word>>,
  otherwise?: NoInfer<Code> | Exclude<Word, string>,
) {
  const has = (code: unknown): code is Code => typeof code === 'string' && Object.hasOwn(words, code);

  function meaning(code: unknown): Meaning {
    if (has(code)) return meaningOf(words[code]);
    if (otherwise === undefined) return meaningOf(typeof code === 'string' ? code : '');
    return meaningOf(typeof otherwise === 'string' ? words[otherwise] : otherwise);
  }

  return {
    has,
    /** For a field that lets somebody choose between them. */
    options: Object.fromEntries(
      Object.entries<Word>(words).map(([code, word]) => [code, meaningOf(word).wording]),
    ) as Readonly<Record<Code, Wording>>,
    wording: (code: unknown): Wording => meaning(code).wording,
    label: (pickLocalized: PickLocalized, code: unknown): string =>
      wordingText(pickLocalized, meaning(code).wording),
    tone: (code: unknown): Tone => meaning(code).tone,
    icon(code: unknown): ReactNode {
      const { icon } = meaning(code);
      return icon && createElement(icon);
    },
  };
}
