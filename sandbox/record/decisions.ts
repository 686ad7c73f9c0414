import type { Decision } from '../engine/implementation';
import type { Table } from '../engine/table';
import type { Tables } from '../tables';
import type { Entry } from './tables';
import { vaccineName } from './vaccination_schedule';

/** What patients may add to their records themselves. */
const reportable = (tables: Tables): [entries: Table<Entry>, nameOf: (id: string) => string][] => {
  const { allergies, medicalHistory, hospitalStays, covidTests, vaccinations } = tables;
  const of = <Row extends Entry>(table: Table<Row>, nameOf: (entry: Readonly<Row>) => string) =>
    [table as unknown as Table<Entry>, (id: string) => nameOf(table.mustGet(id))] as [
      Table<Entry>,
      (id: string) => string,
    ];
  return [
    of(allergies, ({ substance }) => substance),
    of(medicalHistory, ({ description }) => description),
    of(hospitalStays, ({ reason }) => reason),
    of(covidTests, ({ result }) => `COVID ${result}`),
    of(vaccinations, ({ name, vaccineCode }) => name ?? vaccineName(vaccineCode, 'fr')),
  ];
};

const isReported = ({ source }: Readonly<Entry>): boolean => source === 'PATIENT_REPORTED';

const settle = (
  title: string,
  changesOf: (entry: Readonly<Entry>) => Partial<Entry>,
  isMeant: (entry: Readonly<Entry>) => boolean = () => true,
): Decision => ({
  title,
  subjects: (tables) =>
    reportable(tables).flatMap(([entries, nameOf]) =>
      entries
        .where((entry) => entry.status === 'ACTIVE' && isMeant(entry))
        .map(({ id, patientId }) => ({
          id,
          label: `${tables.patients.get(patientId)?.fullName}: ${nameOf(id)}`,
        })),
    ),
  decide(id, { tables }) {
    const entries = reportable(tables).find(([each]) => each.get(id))?.[0];
    entries?.update(id, changesOf(entries.mustGet(id)));
  },
});

export const recordDecisions: Record<string, Decision> = {
  confirm_record_entry: settle(
    'Confirm what a patient has added to her record',
    (entry) => ({
      source: 'CLINICIAN',
      ...('verification' in entry && { verification: 'CONFIRMED' }),
    }),
    isReported,
  ),
  // A professional may have written it down for the wrong twin.
  refuse_record_entry: settle('Mark an entry of a record as wrong', () => ({ status: 'ENTERED_IN_ERROR' })),
};
