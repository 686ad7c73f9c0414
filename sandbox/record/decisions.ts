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

const subjects: Decision['subjects'] = (tables) =>
  reportable(tables).flatMap(([entries, nameOf]) =>
    entries
      .where(({ source, status }) => source === 'PATIENT_REPORTED' && status === 'ACTIVE')
      .map(({ id, patientId }) => ({
        id,
        label: `${tables.patients.get(patientId)?.fullName}: ${nameOf(id)}`,
      })),
  );

const settle = (title: string, changesOf: (entry: Readonly<Entry>) => Partial<Entry>): Decision => ({
  title,
  subjects,
  decide(id, { tables }) {
    const entries = reportable(tables).find(([each]) => each.get(id))?.[0];
    entries?.update(id, changesOf(entries.mustGet(id)));
  },
});

export const recordDecisions: Record<string, Decision> = {
  confirm_record_entry: settle('Confirm what a patient has added to her record', (entry) => ({
    source: 'CLINICIAN',
    ...('verification' in entry && { verification: 'CONFIRMED' }),
  })),
  refuse_record_entry: settle('Mark what a patient has added to her record as wrong', () => ({
    status: 'ENTERED_IN_ERROR',
  })),
};
