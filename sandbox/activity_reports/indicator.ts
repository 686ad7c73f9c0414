import type { IndicatorItemRow, IndicatorKind, IndicatorRow } from '../../contract/activity_reports';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { isWithin, type Period, previousPeriod } from './previous_period';

/** One of the things that a figure counts. */
export interface Counted {
  at: string;
  label: string;
  detail?: string | null;
  patientId?: string | null;
  appointmentId?: string;
}

export const patientName = ({ patients }: Tables, patientId: string | null): string =>
  patients.get(patientId)?.fullName ?? 'Patient non identifié';

/** What was done for somebody, by her name. */
export const forPatient = (
  tables: Tables,
  patientId: string | null,
  at: string,
  more?: Pick<Counted, 'detail' | 'appointmentId'>,
): Counted => ({ at, label: patientName(tables, patientId), patientId, ...more });

/** A figure is the number of its items, so that nobody can count anything else. */
export interface Indicator {
  code: string;
  label: readonly [french: string, english: string];
  kind: IndicatorKind;
  /** Over the period, unless it tells how things stand now. */
  scope: 'period' | 'now';
  definition: string;
  /** Each patient counts once. */
  countsPatients?: boolean;
  /** Everything that there has ever been, for a person's or an organisation's id. */
  items: (world: World, id: string) => Counted[];
}

/** What the figure counts in that period, the newest first. */
export function itemsIn(world: World, indicator: Indicator, id: string, period: Period): Counted[] {
  const items = indicator
    .items(world, id)
    .filter(({ at }) => indicator.scope === 'now' || isWithin(period, world.clock.dayOf(at)))
    .sort((one, other) => other.at.localeCompare(one.at));
  if (!indicator.countsPatients) return items;
  const isLastOf = ({ patientId }: Counted, index: number) =>
    items.findIndex((item) => item.patientId === patientId) === index;
  return items.filter(isLastOf);
}

export function figureOf(world: World, indicator: Indicator, id: string, period: Period): IndicatorRow {
  const { code, label, kind, scope, definition } = indicator;
  return {
    code,
    label_fr: label[0],
    label_en: label[1],
    kind,
    value: itemsIn(world, indicator, id, period).length,
    scope,
    previous: scope === 'now' ? null : itemsIn(world, indicator, id, previousPeriod(period)).length,
    definition,
  };
}

export const itemRow = ({ label, at, detail, patientId, appointmentId }: Counted): IndicatorItemRow => ({
  label,
  at,
  detail: detail ?? null,
  patient_id: patientId ?? null,
  appointment_id: appointmentId ?? null,
});
