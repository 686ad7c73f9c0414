import { queryOptions } from '@tanstack/react-query';
import { type LabResultRow, labOrderValidFor } from '../../../contract/laboratory';
import { readBackendClient } from '../../core/backend/backend';
import { keptCopy, onlyOne } from '../../core/offline/kept_copy';

const mostOrders = 50;

const columns =
  'id, category, status, ordered_at, lab_order_items(id, line_no, test_name, lab_results(id, version, status, value_numeric, value_text, unit, reference_low, reference_high, flag, is_critical, correction_reason))';
/** With this code the database says that it has no such column. */
const noColumn = '42703';

async function loadMyLabOrders() {
  const { rest } = await readBackendClient();
  const orders = rest.from('lab_orders');
  const newest = { ascending: false, nullsFirst: false };
  const named = await orders.select(`patient_id, ${columns}`).order('ordered_at', newest).limit(mostOrders);
  if (named.data) return named.data;
  if (named.error.code !== noColumn) throw named.error;
  const { data } = await orders.select(columns).order('ordered_at', newest).limit(mostOrders).throwOnError();
  return data.map((order) => ({ ...order, patient_id: null }));
}

export type LabOrder = Awaited<ReturnType<typeof loadMyLabOrders>>[number];

/** What was ordered for the signed-in person and those whom she represents, the newest first. */
export const myLabOrdersProvider = queryOptions({
  queryKey: ['lab_orders'],
  // She may be asked for them where there is no network.
  queryFn: keptCopy('lab_orders', loadMyLabOrders, onlyOne),
  staleTime: 0,
});

export interface LabTest {
  id: string;
  name: string;
  /** None as long as the laboratory hasn't validated one. */
  result: LabResultRow | null;
}

/** The tests of an order in their order, each with the newest result that the laboratory answers for. */
export const testsOf = ({ lab_order_items: items }: Pick<LabOrder, 'lab_order_items'>): LabTest[] =>
  [...(items ?? [])]
    .sort((one, other) => one.line_no - other.line_no)
    .map(({ id, test_name: name, lab_results: results }) => {
      const versions = [...(results ?? [])].sort((one, other) => other.version - one.version);
      return { id, name, result: versions.find(({ status }) => status === 'VALIDATED') ?? null };
    });

/** For so many days after a test was ordered, a critical value of it is about today. */
const recentDays = 30;
/** No result says when it has come: the laboratory may have been shown the request on its last day. */
const lastingDays = labOrderValidFor + 10;

type Ordered = Pick<LabOrder, 'patient_id' | 'ordered_at' | 'lab_order_items'>;

/** Whether a critical value may be one on which its patient has to act now; of an old order, until newer results have come. */
export function isDangerNow(order: Ordered, orders: readonly Ordered[], now: Date): boolean {
  if (!testsOf(order).some(({ result }) => result?.is_critical)) return false;
  const orderedAt = Date.parse(order.ordered_at);
  const isFollowed = orders.some(
    (other) =>
      // Where nobody says whose it is, it may be another's.
      order.patient_id != null &&
      other.patient_id === order.patient_id &&
      Date.parse(other.ordered_at) > orderedAt &&
      testsOf(other).some(({ result }) => result),
  );
  return now.getTime() - orderedAt < (isFollowed ? recentDays : lastingDays) * 86_400_000;
}

export const isAbnormal = (result: LabResultRow | null): boolean =>
  Boolean(result?.flag) && result?.flag !== 'NORMAL' && result?.flag !== 'NOT_APPLICABLE';

/** A laboratory may have critical limits and none of what is usual: such a value is abnormal to nobody, and grave. */
export const isAlarming = (result: LabResultRow | null): boolean =>
  isAbnormal(result) || result?.is_critical === true;
