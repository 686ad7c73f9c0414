import type { SpecimenRow } from '../../../../contract/laboratory';
import { handOutFile } from '../../../core/ui/dialogs/hand_out_file';

/** Hands the label of a specimen to the printer, or to whatever else the phone offers. */
export async function printSpecimenLabel(specimen: SpecimenRow): Promise<void> {
  const { buildSpecimenLabel } = await import('./specimen_label');
  const label = await buildSpecimenLabel(specimen);
  await handOutFile(`etiquette-${specimen.code}.pdf`, 'application/pdf', label);
}
