import { foldForSearch } from '../text/fold_for_search';

/** The allergies that a medicine's name resembles: "Benzylpénicilline" that against "pénicillines". */
export const allergiesLike = <Allergy extends { substance: string }>(
  medicine: string,
  allergies: readonly Allergy[],
): Allergy[] => {
  const name = foldForSearch(medicine);
  const isLike = (word: string) => word.length > 3 && name.includes(word);
  return allergies.filter(({ substance }) =>
    foldForSearch(substance)
      .split(/[^a-z0-9]+/)
      .some((word) => isLike(word.replace(/s$/, ''))),
  );
};
