import { queryOptions } from '@tanstack/react-query';
import type { MedicineSearchAnswer } from '../../../../contract/pharmacy/registry';
import { callAppRpc } from '../../../core/backend/backend';

export interface MedicineFilters {
  form: string | null;
  onlyValid: boolean;
}

const nothingFound: MedicineSearchAnswer = { items: null, total: 0, hint: null };

export const searchMedicines = (text: string, { form, onlyValid }: MedicineFilters) =>
  queryOptions({
    queryKey: ['medicine_search', text, form, onlyValid],
    queryFn: async () =>
      (await callAppRpc('medicine_search', {
        p_q: text,
        p_form: form,
        p_kind: null,
        p_class: null,
        p_only_valid: onlyValid,
        p_limit: 40,
        p_offset: 0,
      })) ?? nothingFound,
  });

/** The pharmaceutical forms that the registry knows. */
export const medicineFormsProvider = queryOptions({
  queryKey: ['medicine_filters'],
  queryFn: async () => ((await callAppRpc('medicine_filters'))?.forms ?? []).map(({ form }) => form),
  staleTime: Number.POSITIVE_INFINITY,
});

export const productSheetProvider = (productId: string) =>
  queryOptions({
    queryKey: ['medicine_detail', productId],
    queryFn: () => callAppRpc('medicine_detail', { p_id: productId }),
  });
