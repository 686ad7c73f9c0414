/** Whether a patient is a newborn of another one: until a name is entered, a birth report calls the child by the mother's. */
export const isNewbornOf = (child: string | null, mother: string): boolean =>
  child !== null && /^Nouveau-né(\s|$)/.test(child) && child.endsWith(` de ${mother}`);
