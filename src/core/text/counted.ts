/** How many of a thing, in French: "0 jour", "1 jour", "2 jours". */
export const countedInFrench = (count: number, one: string, several = `${one}s`): string =>
  `${count} ${Math.abs(count) < 2 ? one : several}`;

/** How many of a thing, in English: "0 days", "1 day", "2 days". */
export const countedInEnglish = (count: number, one: string, several = `${one}s`): string =>
  `${count} ${count === 1 ? one : several}`;
