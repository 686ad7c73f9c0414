import type { ReactNode } from 'react';
import { useRepresentedPatient } from '../../../core/account/active_patient';
import { OwnRecord } from '../../../core/ui/pages/own_record';

/** What takes a reading of the active patient: without a record it would go nowhere, and nobody would be told. */
export const RecordToFill = ({ children }: { children: ReactNode }): ReactNode =>
  useRepresentedPatient() == null ? <OwnRecord>{children}</OwnRecord> : children;
