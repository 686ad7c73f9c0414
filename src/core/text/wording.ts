import { type PickLocalized, usePickLocalized } from './language';

/** A text that stands in a table until somebody reads it: French first, or one text for both languages. */
export type Wording = string | readonly [french: string, english: string];

export const wordingText = (pickLocalized: PickLocalized, wording: Wording): string =>
  typeof wording === 'string' ? wording : pickLocalized<string>(...wording);

export const frenchText = (wording: Wording): string => (typeof wording === 'string' ? wording : wording[0]);

/** Reads such texts in the language in use. */
export function useWording(): (wording: Wording) => string {
  const pickLocalized = usePickLocalized();
  return (wording) => wordingText(pickLocalized, wording);
}
