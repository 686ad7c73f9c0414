import { createContext, useContext } from 'react';

/** What the buttons around are about: the medicine, the person or the day in whose card they stand. */
export const WhatAbout = createContext<string | null>(null);

/** What is read aloud of a button that stands there several times, "Pris" in each card; null where its word is enough. */
export function useSpokenLabel(label: string): string | undefined {
  const about = useContext(WhatAbout);
  return about && !label.includes(about) ? `${label}, ${about}` : undefined;
}
