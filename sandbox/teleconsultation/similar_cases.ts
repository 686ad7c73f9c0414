/*
 * Searches a fixed list of past cases for the words of a complaint, and shows the matches only if
 * there are at least three.
 */
import type { SimilarCaseRow, SimilarCasesRow } from '../../contract/teleconsultation/reports';
import { plainText } from '../geo/zones/plain_text';

/** Fewer cases could let somebody recognise a person. */
const fewest = 3;

const cases: [
  symptoms: string,
  diagnosis: string | null,
  treatment: string,
  ageBand: string,
  year: number,
][] = [
  ['Maux de tête, fatigue', 'Céphalée de tension', 'Paracétamol, repos', '30-39', 2026],
  ['Maux de tête, nausées, gêne à la lumière', 'Migraine', 'Ibuprofène', '20-29', 2026],
  ['Maux de tête au réveil', 'Hypertension artérielle', 'Amlodipine', '50-59', 2025],
  ['Fièvre, maux de tête, frissons', 'Paludisme simple', 'Artéméther-luméfantrine', '30-39', 2026],
  ['Fièvre, toux', 'Infection respiratoire', 'Paracétamol, boissons', '40-49', 2026],
  ['Fièvre, courbatures', null, 'Paracétamol', '20-29', 2025],
  ['Douleur du genou', 'Entorse', 'Repos, glace', '20-29', 2026],
];

/** What other adults had who complained of the same; each word of four letters or more counts. */
export function findSimilarCases(symptoms: string): SimilarCasesRow {
  // Splitting at everything but a-z relies on plainText to remove accents and capitals: "Maux de
  // tête" has to give "maux" and "tete", while "de" is too short to count.
  const words = plainText(symptoms)
    .split(/[^a-z]+/)
    .filter((word) => word.length >= 4);
  // One shared word is enough, even as part of a longer one. "Fièvre" finds exactly three cases
  // and passes; "Douleur du genou" finds one and is held back. Text without a word that counts
  // finds none.
  const found = cases
    .filter(([said]) => words.some((word) => plainText(said).includes(word)))
    .map(
      ([symptomes, diagnostic, traitement, age_band, year]): SimilarCaseRow => ({
        diagnostic,
        symptomes,
        traitement,
        age_band,
        year,
      }),
    );
  return found.length < fewest ? { enough: false, cases: null } : { enough: true, cases: found };
}
