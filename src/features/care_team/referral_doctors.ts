import { queryOptions } from '@tanstack/react-query';
import { readBackendClient } from '../../core/backend/backend';

const mostRows = 30;

const fewestLetters = 2;

/** Doctors who take patients, by any part of their name; the first ones for whoever knows none. */
export const listReferralDoctors = (query: string) =>
  queryOptions({
    queryKey: ['doctor_directory', query.trim()],
    queryFn: async () => {
      const { rest } = await readBackendClient();
      const name = query.trim();
      let doctors = rest
        .from('doctor_directory')
        .select('doctor_id, full_name, specialty_fr')
        .eq('accepting_patients', true);
      if (name.length >= fewestLetters) doctors = doctors.ilike('full_name', `%${name}%`);
      const { data } = await doctors.limit(mostRows).throwOnError();
      return data;
    },
  });
