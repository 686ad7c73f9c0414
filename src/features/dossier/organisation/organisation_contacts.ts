import { queryOptions } from '@tanstack/react-query';
import { readBackendClient } from '../../../core/backend/backend';

/** Who runs an organisation, and who can be asked about it. */
export const organisationContactsProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['organization_contacts', organisationId],
    queryFn: async () => {
      const { rest } = await readBackendClient();
      const { data } = await rest
        .from('organization_contacts')
        .select('*')
        .eq('org_id', organisationId)
        .order('role', { ascending: false, nullsFirst: false })
        .throwOnError();
      return data;
    },
  });
