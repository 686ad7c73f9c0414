import { type Language, type PickLocalized, pickIn, usePickLocalized } from './language';

/**
 * A text in both languages that stands in a table until somebody reads it: French first, or one text for both. It is
 * the one form for that, whatever the table.
 */
export type Wording = string | readonly [french: string, english: string];

export const wordingText = (pickLocalized: PickLocalized, wording: Wording): string =>
  typeof wording === 'string' ? wording : pickLocalized<string>(...wording);

export const wordingIn = (language: Language, wording: Wording): string =>
  wordingText(pickIn(language), wording);

export const frenchText = (wording: Wording): string => (typeof wording === 'string' ? wording : wording[0]);

/** "Statut : Payé", "Status : Paid"; only one of the two when the other one isn't known. */
export function labelled(
  pickLocalized: PickLocalized,
  label: Wording | null | undefined,
  value: string | number | null | undefined,
): string {
  const parts = [label && wordingText(pickLocalized, label), value].filter((part) => part || part === 0);
  return parts.join('\u00a0: ');
}

/** Reads such texts in the language in use. */
export function useWording(): (wording: Wording) => string {
  const pickLocalized = usePickLocalized();
  return (wording) => wordingText(pickLocalized, wording);
}
