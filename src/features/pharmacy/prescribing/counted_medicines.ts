import { foldForSearch } from '../../../core/text/fold_for_search';
import { formatQuantity, parseDecimalField, parseWholeField } from '../../../core/text/numbers';
import type { Wording } from '../../../core/text/wording';
import type { PrescriptionLineDraft } from './prescription_line';

interface CountedUnit {
  name: readonly [french: string, english: string];
  /** How a form, a pack or a quantity names it, without accents. */
  said: RegExp;
}

/** Price, counter and stock count these one by one: "1 boîte" would be sold as one tablet. */
const countedUnits: readonly CountedUnit[] = [
  { name: ['comprimés', 'tablets'], said: /^(compr|cp|tab)/ },
  { name: ['gélules', 'capsules'], said: /^(gelule|caps)/ },
  { name: ['sachets', 'sachets'], said: /^sachet/ },
];

type Described = Pick<PrescriptionLineDraft, 'catalogueItem' | 'form'>;

const isSaid = ({ said }: CountedUnit, text: string): boolean => said.test(foldForSearch(text.trim()));

function unitOf({ catalogueItem, form }: Described): CountedUnit | undefined {
  const byForm = countedUnits.find((unit) => isSaid(unit, form));
  // A sachet of 100 g is measured out; one for a litre of water is a dose.
  const pack = catalogueItem?.presentation ?? '';
  return byForm ?? countedUnits.find((unit) => isSaid(unit, pack) && !/\d\s*g/.test(pack));
}

/** The unit with which a line starts once its medicine is known; what was typed for another kind of medicine goes. */
export function startingUnit(medicine: Described, typed: string): Wording {
  const unit = unitOf(medicine);
  if (unit) return unit.name;
  return countedUnits.some((other) => isSaid(other, typed)) ? '' : typed;
}

/** "2 comprimés", "½ gélule" and "1 1/2 comprimé" say how many are taken at a time; of anything else it is one. */
function countAtATime(unit: CountedUnit, doseText: string): number {
  const [, numbers = '', rest = ''] =
    /^([\d.,/\s]+)(.*)$/s.exec(doseText.trim().replaceAll('½', ' 1/2 ')) ?? [];
  if (!isSaid(unit, rest)) return 1;
  return numbers
    .trim()
    .split(/\s+/)
    .reduce((sum, number) => {
      const [parts = '', whole = '1'] = number.split('/');
      return sum + (parseDecimalField(parts) ?? 1) / (Number(whole) || 1);
    }, 0);
}

/** What a prescriber is asked about a quantity that can be read, but hardly means what it says. */
export function doubtAboutQuantity(line: PrescriptionLineDraft): Wording | null {
  const unit = unitOf(line);
  if (!unit) return null;
  const { quantity, quantityUnit, timesPerDay, durationDays, doseText } = line;
  if (!isSaid(unit, quantityUnit)) {
    const written = `${quantity.trim()} ${quantityUnit.trim()}`;
    return [
      `Ce médicament se compte en ${unit.name[0]}\u00a0: écrivez combien il en faut, au lieu de «\u00a0${written}\u00a0».`,
      `This medicine is counted in ${unit.name[1]}: write how many are needed instead of “${written}”.`,
    ];
  }
  const needed = countAtATime(unit, doseText) * timesPerDay * (parseWholeField(durationDays) ?? 0);
  const given = parseDecimalField(quantity) ?? 0;
  if (given >= needed) return null;
  return [
    `Il en faut ${formatQuantity('fr', needed)} pour toutes les prises prévues, et non ${formatQuantity('fr', given)}.`,
    `All planned doses need ${formatQuantity('en', needed)} of it, not ${formatQuantity('en', given)}.`,
  ];
}
