import { queryOptions } from '@tanstack/react-query';
import type { DirectoryParams, DirectoryRow } from '../../../contract/care_team';
import { callAppRpc } from '../../core/backend/backend';

/** Whom the text and the choices of a search leave over; what is left out doesn't narrow it. */
type Wanted = Pick<DirectoryParams, 'p_lang'> & Partial<Omit<DirectoryParams, 'p_profession' | 'p_offset'>>;

export interface FoundDoctors {
  doctors: DirectoryRow[];
  /** Of all that match, also those that weren't sent. */
  total: number;
}

/** The verified doctors whom a patient can ask to follow somebody. */
export const professionalDirectory = (text: string, wanted: Wanted) =>
  queryOptions({
    queryKey: ['professional_directory', text, wanted],
    queryFn: async (): Promise<FoundDoctors> => {
      const { items, total } = await callAppRpc('professional_directory', {
        p_q: text || null,
        p_profession: 'DOCTOR',
        p_specialty: null,
        p_limit: 100,
        p_offset: 0,
        ...wanted,
      });
      const doctors = items ?? [];
      return { doctors, total: total ?? doctors.length };
    },
  });

/** For `useSearch`. */
export const hasFoundNobody = ({ doctors }: FoundDoctors): boolean => doctors.length === 0;
