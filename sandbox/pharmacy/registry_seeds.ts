import type { World } from '../engine/world';
import { medicineId } from './medicine_id';
import { registryMedicines, registryOtherProducts } from './registry_medicines';
import type { MedicineProduct } from './tables';

type Heading = Pick<MedicineProduct, 'kind' | 'dci' | 'therapeuticClass' | 'essentialSection'>;

const cellsOf = (line: string): (string | null)[] => line.split('|').map((cell) => cell.trim() || null);

/** The lines of a list, each with the cells of the heading above it. */
function* productsOf(list: string, headingOf: (cells: (string | null)[]) => Heading) {
  let heading: Heading | undefined;
  for (const line of list.trim().split('\n')) {
    if (line.startsWith('#')) heading = headingOf(cellsOf(line.slice(1)));
    else if (heading) yield { heading, cells: cellsOf(line) };
  }
}

export function seedRegistry({ tables, clock }: World): void {
  const products = [
    ...productsOf(registryMedicines, ([dci = null, therapeuticClass = null, essentialSection = null]) => ({
      kind: 'MEDICINE',
      dci,
      therapeuticClass,
      essentialSection,
    })),
    ...productsOf(registryOtherProducts, ([kind]) => ({
      kind: (kind ?? 'OTHER') as MedicineProduct['kind'],
      dci: null,
      therapeuticClass: null,
      essentialSection: null,
    })),
  ];
  for (const [index, { heading, cells }] of products.entries()) {
    const [code, brandName, strength, form, route, presentation, status, manufacturer] = cells;
    const rdcStatus = status as MedicineProduct['rdcStatus'];
    const hasEnd = rdcStatus === 'AMM_VALID' || rdcStatus === 'AMM_EXPIRED';
    const registeredDaysAgo = 1300 + ((index * 37) % 500);
    tables.medicineProducts.insert({
      ...heading,
      id: medicineId(code ?? ''),
      code: code ?? '',
      brandName: brandName ?? null,
      strength: strength ?? null,
      form: form ?? null,
      route: (route ?? null) as MedicineProduct['route'],
      presentation: presentation ?? null,
      rdcStatus,
      rdcAmmNumber: rdcStatus === 'UNVERIFIED' ? null : `RDC-${String(4100 + index * 13)}`,
      rdcAmmRegisteredOn: hasEnd ? clock.today({ days: -registeredDaysAgo }) : null,
      rdcAmmExpiresOn: hasEnd
        ? clock.today({ days: rdcStatus === 'AMM_VALID' ? 1826 - registeredDaysAgo : -40 - index })
        : null,
      manufacturer: manufacturer ?? null,
    });
  }
}
