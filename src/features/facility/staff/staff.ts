import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { AppProcedures } from '../../../../contract/backend';
import type { StaffCategory, StaffRelation } from '../../../../contract/facility/staff';
import { callAppRpc } from '../../../core/backend/backend';

type Asked = Omit<AppProcedures['staff_register']['params'], 'p_org'>;

export const everybody: Asked = { p_status: null, p_category: null, p_query: null, p_training: null };

/** Colleagues work on it as well. */
const isShared = { staleTime: 0, refetchOnWindowFocus: 'always' } as const;

export const staffRegisterProvider = (facilityId: string, asked: Asked = everybody) =>
  queryOptions({
    queryKey: ['staff', 'register', facilityId, asked],
    queryFn: async () => (await callAppRpc('staff_register', { p_org: facilityId, ...asked })) ?? [],
    ...isShared,
  });

export const staffDeclarationProvider = (id: string) =>
  queryOptions({
    queryKey: ['staff', 'declaration', id],
    queryFn: () => callAppRpc('staff_declaration_detail', { p_declaration: id }),
    ...isShared,
  });

export const myStaffDeclarationsProvider = queryOptions({
  queryKey: ['staff', 'mine'],
  queryFn: async () => (await callAppRpc('my_staff_declarations')) ?? [],
  ...isShared,
});

/** Which papers the facility asks of its staff. */
export const documentRulesProvider = (facilityId: string) =>
  queryOptions({
    queryKey: ['staff', 'rules', facilityId],
    queryFn: async () => (await callAppRpc('facility_staff_requirements', { p_org: facilityId })) ?? [],
    ...isShared,
  });

export const expectedDocumentsProvider = (
  facilityId: string,
  p_category: StaffCategory,
  p_relation: StaffRelation,
) =>
  queryOptions({
    queryKey: ['staff', 'rules', facilityId, p_category, p_relation],
    queryFn: async () =>
      (await callAppRpc('staff_requirements_for', { p_org: facilityId, p_category, p_relation })) ?? [],
  });

/** Reads everything about the staff again, and the figures that count it. */
export function reloadStaff(holders: QueryClient): void {
  void holders.invalidateQueries({ queryKey: ['staff'] });
  void holders.invalidateQueries({ queryKey: ['facility'] });
}
