import type { MedicineRow } from '../../../../contract/pharmacy/registry';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';

const catalogue = lazyPage(async () => (await import('./medicine_catalogue_page')).MedicineCataloguePage);

interface Picker {
  title: string;
  /** What the button says that takes the product. */
  choiceLabel: string;
}

/** Lets somebody choose a product of the registry; resolves with nothing when she thinks better of it. */
export const openCataloguePicker = (picker: Picker): Promise<MedicineRow | undefined> =>
  pushView<MedicineRow>(catalogue(picker));
