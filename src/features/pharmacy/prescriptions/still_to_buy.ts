import { localNow } from '../../../core/state/server_clock';
import { withoutBrand } from '../without_brand';
import { isValid, linesOf, type MyPrescriptionEntry, unsafeLines } from './my_prescriptions';

/**
 * What was prescribed to somebody and neither bought nor begun, without what she may not bear or takes already. Whoever
 * comes home from a hospital, where others gave it to her, would take it for ended.
 */
export const stillToBuy = (
  entries: readonly MyPrescriptionEntry[],
  taken: readonly string[],
  now = localNow(),
): string[] => {
  const takenNow = taken.map(withoutBrand);
  const names = entries
    .filter((entry) => isValid(entry, now))
    .flatMap((entry) => {
      const unsafe = unsafeLines(entry).map(({ medicine }) => medicine);
      return linesOf(entry)
        .filter(({ tracked }) => tracked?.bought === false && tracked.treatment == null)
        .map(({ medication_name }) => medication_name)
        .filter((name) => !unsafe.includes(name) && !takenNow.includes(withoutBrand(name)));
    });
  return [...new Set(names)];
};
