import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { AppProcedures } from '../../../../contract/backend';
import {
  renewalNotice,
  type StaffCategory,
  type StaffRegisterRow,
  type StaffRelation,
  traineeNotice,
  undecidedStaffStatuses,
} from '../../../../contract/facility/staff';
import { callAppRpc } from '../../../core/backend/backend';
import { localNow } from '../../../core/state/server_clock';
import { dayFrom, formatIsoDate } from '../../../core/text/dates';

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

/** Choices of the register that figures of the console count, and for which the backend has no filter. */
export const undecided = 'UNDECIDED';
export const ending = 'ENDING';

function endsSoon({ status, ends_on, in_training }: StaffRegisterRow): boolean {
  const day = dayFrom(localNow(), in_training ? traineeNotice : renewalNotice);
  return status === 'APPROVED' && ends_on !== null && ends_on <= formatIsoDate(day);
}

/** What such a choice leaves of a list; undefined for every other one. */
export function ownFilter(choice: string | undefined, areTrainees: boolean) {
  if (choice === undecided)
    return (rows: StaffRegisterRow[]) => rows.filter(({ status }) => undecidedStaffStatuses.includes(status));
  if (choice === ending)
    return (rows: StaffRegisterRow[]) =>
      rows.filter((row) => row.in_training === areTrainees && endsSoon(row));
  return undefined;
}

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
