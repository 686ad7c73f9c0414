import { queryOptions } from '@tanstack/react-query';
import type { ExamKind } from '../../../../contract/oncology/network';
import { callAppRpc } from '../../../core/backend/backend';
import type { Language } from '../../../core/text/language';

export const oncologySpecialtiesProvider = (language: Language) =>
  queryOptions({
    queryKey: ['oncology_specialties', language],
    queryFn: async () => (await callAppRpc('onco_specialty_list', { p_lang: language })) ?? [],
  });

export const oncologySpecialistsProvider = (code: string, language: Language) =>
  queryOptions({
    queryKey: ['oncology_specialists', code, language],
    queryFn: () => callAppRpc('onco_specialists', { p_onco: code, p_lang: language }),
  });

export const examCentresProvider = (kind: ExamKind) =>
  queryOptions({
    queryKey: ['exam_centres', kind],
    queryFn: async () => (await callAppRpc('onco_exam_centers', { p_kind: kind })) ?? [],
  });

/** The doctors and facilities that match a text. */
export const oncologyNetworkProvider = (search: string, language: Language) =>
  queryOptions({
    queryKey: ['oncology_network', search, language],
    queryFn: () => callAppRpc('onco_network', { p_q: search || null, p_lang: language }),
  });
