import { foldForSearch } from '../text/fold_for_search';

/**
 * Medicines that harm alike, by what their names have in common in both languages, and what people call them together:
 * whoever bears no penicillin mustn't be given amoxicillin either.
 */
const families = [
  /cilin|amoxi|ampiclox|lactam/,
  /\bcef|\bcephal|lactam/,
  // Iron sulphate is none of them.
  /sul(f|ph)a(?!t)|sul(f|ph)onamid|trimoxazol/,
  /aspirin|salicyl|profen|naprox|fenac|ketorolac|meth?acin|oxicam|coxib|fenami|niflumi|nimesulid|metamizol|anti.?inflamato|\bains\b|nsaid/,
  /thromycin|spiramycin|josamycin|macrolid/,
  /floxacin|quinolon/,
  /cyclin/,
  /gentamicin|amikacin|streptomycin|kanamycin|neomycin|tobramycin|aminosid|aminoglycosid/,
  /pril\b|enzyme de conversion|ace inhibitor/,
];

/** People write "péniciline" as often as "pénicilline". */
const heard = (text: string): string => foldForSearch(text).replace(/([a-z])\1+/g, '$1');

/** Stand in the names of medicines that have nothing else in common. */
const sharedWords = /^(acide?|anti|sul(f|ph)ate|phosphate|chlorure|chlorhydrate|sodium|potas+ium|calcium)$/;

/** The allergies that speak against a medicine, by its name or its family: "pénicillines" against "Amoxicilline". */
export const allergiesLike = <Allergy extends { substance: string }>(
  medicine: string,
  allergies: readonly Allergy[],
): Allergy[] => {
  const name = heard(medicine);
  const isIn = (word: string) => name.includes(word);
  return allergies.filter((allergy) => {
    const substance = heard(allergy.substance);
    if (families.some((family) => family.test(name) && family.test(substance))) return true;
    const words = substance
      .split(/[^a-z0-9]+/)
      .map((word) => word.replace(/s$/, ''))
      .filter((word) => word.length > 3);
    const telling = words.filter((word) => !sharedWords.test(word));
    // "Chlorure de potassium" is known by both of its words alone.
    return telling.length > 0 ? telling.some(isIn) : words.length > 0 && words.every(isIn);
  });
};
