import { useRef } from 'react';
import { type Explain, failureSentence } from '../errors/refusal';
import { type Wording, wordingIn } from '../text/wording';
import { joinChanges } from './join_changes';

/** What somebody else has saved in a field. */
export interface Change {
  label: Wording;
  /** Null where only its name can be told. */
  value: Wording | null;
}

export class ChangedByOthers extends Error {
  constructor(readonly sentence: Wording) {
    super('Somebody else has changed the same field');
  }
}

function clash({ label, value }: Change): Wording {
  const french = value == null ? '' : ` : « ${wordingIn('fr', value) || '—'} »`;
  const english = value == null ? '' : `: “${wordingIn('en', value) || '—'}”`;
  return [
    `Quelqu'un d'autre a changé « ${wordingIn('fr', label)} » entre-temps${french}. Enregistrez encore une fois pour garder ce que vous avez choisi.`,
    `Somebody else has changed “${wordingIn('en', label)}” in the meantime${english}. Save once more to keep what you have chosen.`,
  ];
}

export const explainingClashes =
  (otherwise: Explain = failureSentence): Explain =>
  (failure) =>
    failure instanceof ChangedByOthers ? failure.sentence : otherwise(failure);

/**
 * For a form that sends all its fields, also those that she hasn't touched. What others have saved since it was opened
 * stays; where both have written into one field she is told once, and decides by saving again. `earlier` is what stood
 * there when she began to write, where that was before a restart.
 */
export function useJoinedChanges<Fields extends object>(
  start: Fields | null,
  describe: (name: keyof Fields, value: string) => Change,
) {
  const opened = useRef(start);
  const told = useRef<Fields | null>(null);
  return (typed: Fields, now: Fields, earlier: Fields | null = null): Fields => {
    const before = told.current ?? earlier ?? opened.current ?? now;
    const { joined, clashing } = joinChanges(before, typed, now);
    const [first] = clashing;
    if (first === undefined) return joined;
    // Of this field she knows now; what else has changed is still news to her form.
    told.current = { ...before, [first]: now[first] };
    throw new ChangedByOthers(clash(describe(first, String(now[first] ?? ''))));
  };
}
