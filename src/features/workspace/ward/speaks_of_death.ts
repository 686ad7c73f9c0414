/** Whole words, as nurses write them; a stillborn child is no death of the patient. */
const ofDeath =
  /(?<!\p{L})(d[ée]c[èe]s|d[ée]c[ée]d[ée]e?|dcd|morte?(?!-n[ée])|pas surv[ée]cu|perdu la vie|not survive|passed away|died|dead|deceased|death)(?!\p{L})/iu;

export const speaksOfDeath = (text: string): boolean => ofDeath.test(text);
