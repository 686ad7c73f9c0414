import type { Row, Tables } from '../tables';
import { nextRecordNumber } from './record_number';

type Child = Pick<Row<'patients'>, 'fullName' | 'dateOfBirth' | 'sex' | 'createdAt'>;

/** Opens the record of somebody who has no account of her own. */
export const openChildRecord = (tables: Tables, child: Child): Readonly<Row<'patients'>> =>
  tables.patients.insert({
    ...child,
    userId: null,
    recordNumber: nextRecordNumber(tables),
    zoneCode: null,
    addressDetail: null,
    addressLine: null,
    emergencyContact: null,
    heightCm: null,
    bloodGroup: null,
    bloodGroupVerifiedAt: null,
  });
