import type { Row, Tables } from '../tables';
import { openChildRecord } from './child_record';

/** Stands for the birthday of somebody whom nobody has identified yet; no age comes of it. */
const unknownDay = 'unknown';

/** Opens a record in which others write until they know who the person is. */
export const openUnidentifiedRecord = (tables: Tables, createdAt: string): Readonly<Row<'patients'>> =>
  openChildRecord(tables, {
    fullName: 'Patient non identifié',
    dateOfBirth: unknownDay,
    sex: 'UNDISCLOSED',
    createdAt,
  });
