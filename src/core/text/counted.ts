import type { PickLocalized } from './language';

/** How many of a thing, in French: "0 jour", "1 jour", "2 jours". */
export const countedInFrench = (count: number, one: string, several = `${one}s`): string =>
  `${count} ${Math.abs(count) < 2 ? one : several}`;

/** How many of a thing, in English: "0 days", "1 day", "2 days". */
export const countedInEnglish = (count: number, one: string, several = `${one}s`): string =>
  `${count} ${count === 1 ? one : several}`;

/** "1 an", "32 ans"; an age of months and days is for `formatChildAge`. */
export const ageInYears = (pickLocalized: PickLocalized, age: number): string =>
  pickLocalized(countedInFrench(Math.trunc(age), 'an'), countedInEnglish(Math.trunc(age), 'year'));
