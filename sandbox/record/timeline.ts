import type { EntrySource, TimelineRow } from '../../contract/record/record';
import { resultEntries } from '../laboratory/record_entries';
import type { Tables } from '../tables';
import { vaccineName } from './vaccination_schedule';

/** Everything that a record holds, of every kind, the newest first; results only for whom the patient allows them. */
export function timelineOf(tables: Tables, patientId: string, withResults: boolean): TimelineRow[] {
  const rows = withResults ? resultEntries(tables, patientId) : [];
  const add = <Row extends { id: string; patientId: string; status: string; source: EntrySource }>(
    entries: Readonly<Row>[],
    describe: (entry: Readonly<Row>) => Pick<TimelineRow, 'entry_type' | 'occurred_at' | 'label'>,
  ) => {
    for (const entry of entries) {
      if (entry.patientId !== patientId) continue;
      const { id: entry_id, status, source } = entry;
      rows.push({ ...describe(entry), entry_id, status, source });
    }
  };
  const noon = (day: string) => `${day}T12:00:00.000Z`;
  add(tables.clinicalEvents.all(), ({ type, label, occurredAt }) => ({
    entry_type: type,
    label,
    occurred_at: occurredAt,
  }));
  add(tables.allergies.all(), ({ substance, createdAt }) => ({
    entry_type: 'ALLERGY',
    label: substance,
    occurred_at: createdAt,
  }));
  add(tables.medicalHistory.all(), ({ description, startDate, createdAt }) => ({
    entry_type: 'HISTORY',
    label: description,
    occurred_at: startDate ? noon(startDate) : createdAt,
  }));
  add(tables.hospitalStays.all(), ({ reason, admittedAt }) => ({
    entry_type: 'HOSPITALIZATION',
    label: reason,
    occurred_at: admittedAt,
  }));
  add(tables.vaccinations.all(), ({ name, vaccineCode, administeredOn }) => ({
    entry_type: 'VACCINATION',
    label: name ?? vaccineName(vaccineCode, 'fr'),
    occurred_at: noon(administeredOn),
  }));
  add(tables.medicalDocuments.all(), ({ title, createdAt }) => ({
    entry_type: 'DOCUMENT',
    label: title,
    occurred_at: createdAt,
  }));
  return rows.sort(
    (one, other) =>
      other.occurred_at.localeCompare(one.occurred_at) || other.entry_id.localeCompare(one.entry_id),
  );
}

/** The rows behind the last one that somebody has read; two may share their instant. */
export const rowsAfter = (rows: TimelineRow[], instant: string | null, id: string | null): TimelineRow[] =>
  instant === null
    ? rows
    : rows.filter(
        (row) =>
          row.occurred_at < instant || (row.occurred_at === instant && id !== null && row.entry_id < id),
      );
