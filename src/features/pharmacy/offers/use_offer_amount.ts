import type { PharmacyOfferRow } from '../../../../contract/pharmacy/my_prescriptions';
import { useFormat } from '../../../core/text/use_format';

/** Writes the prices of one pharmacy. */
export function useOfferAmount({ currency }: PharmacyOfferRow): (minor: number | null) => string {
  const format = useFormat();
  return (minor) => (minor == null ? '—' : format.minorAmount(minor, currency ?? 'CDF'));
}
