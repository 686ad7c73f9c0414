import { queryOptions } from '@tanstack/react-query';
import { readBackendClient } from '../../core/backend/backend';

const mostRows = 30;

/** Doctors who take patients, by any part of their name. */
export const listReferralDoctors = (query: string) =>
  queryOptions({
    queryKey: ['doctor_directory', query.trim()],
    queryFn: async () => {
      const { rest } = await readBackendClient();
      const { data } = await rest
        .from('doctor_directory')
        .select('doctor_id, full_name, specialty_fr')
        .eq('accepting_patients', true)
        .ilike('full_name', `%${query.trim()}%`)
        .order('full_name')
        .limit(mostRows)
        .throwOnError();
      return data;
    },
  });
