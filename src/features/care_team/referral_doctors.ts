import { queryOptions } from '@tanstack/react-query';
import { readBackendClient } from '../../core/backend/backend';

const fewestLetters = 2;
const mostRows = 30;

/** Doctors who take patients, by any part of their name; without two letters of it, the first of all. */
export const listReferralDoctors = (query: string) =>
  queryOptions({
    queryKey: ['doctor_directory', query.trim()],
    queryFn: async () => {
      const { rest } = await readBackendClient();
      const name = query.trim();
      let rows = rest
        .from('doctor_directory')
        .select('doctor_id, full_name, specialty_fr')
        .eq('accepting_patients', true);
      if (name.length >= fewestLetters) rows = rows.ilike('full_name', `%${name}%`);
      const { data } = await rows.order('full_name').limit(mostRows).throwOnError();
      return data;
    },
  });
