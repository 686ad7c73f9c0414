import type { ReactNode } from 'react';
import { type DateValue, formatIsoDate, parseDateText } from '../../text/dates';
import { useFormat } from '../../text/use_format';
import { Card } from './card';
import { SectionTitle } from './section_title';

interface DayGroupsProps<Row> {
  /** In the order of their days, whichever comes first. */
  rows: readonly Row[];
  dayOf: (row: Row) => DateValue;
  /** Draws a row, which need only say the time. */
  children: (row: Row) => ReactNode;
}

/** A long list under the days on which its rows happened. */
export function DayGroups<Row>({ rows, dayOf, children }: DayGroupsProps<Row>) {
  const format = useFormat();
  const days = new Map<string, Row[]>();
  for (const row of rows) {
    const date = parseDateText(dayOf(row));
    const day = date ? formatIsoDate(date) : '';
    days.set(day, [...(days.get(day) ?? []), row]);
  }
  return [...days].map(([day, group]) => (
    <section key={day}>
      <SectionTitle title={format.dayTitle(day)} />
      <Card>{group.map(children)}</Card>
    </section>
  ));
}
