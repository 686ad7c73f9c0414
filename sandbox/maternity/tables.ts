import type { MenstrualFlow } from '../../contract/maternity/cycle';
import type {
  DeliveryMode,
  DueDateMethod,
  InfantFeeding,
  LabourObservationKind,
  LabourValue,
  MotherValue,
  NewbornValue,
  Values,
} from '../../contract/maternity/pregnancies';
import { Table } from '../engine/table';

export interface Pregnancy {
  id: string;
  patientId: string;
  /** "ENDED" without a birth. */
  status: 'ONGOING' | 'DELIVERED' | 'ENDED';
  lmpDate: string | null;
  /** As it was entered; none where it follows from the last period. */
  dueDate: string | null;
  dueDateMethod: DueDateMethod;
  gravida: number | null;
  para: number | null;
  riskFactors: string[];
  obstetricHistory: string | null;
  openedAt: string;
}

export interface PrenatalVisit {
  id: string;
  pregnancyId: string;
  authorUserId: string;
  visitAt: string;
  weightKg: number | null;
  systolic: number | null;
  diastolic: number | null;
  fundalHeightCm: number | null;
  fetalHeartRate: number | null;
  fetalMovements: boolean | null;
  edema: boolean | null;
  urineProtein: string | null;
  complaints: string | null;
  observations: string | null;
  examsRequested: string | null;
  treatments: string | null;
  nextVisitOn: string | null;
}

export interface LabourObservation {
  id: string;
  pregnancyId: string;
  authorUserId: string;
  observedAt: string;
  kind: LabourObservationKind;
  values: Values<LabourValue>;
  note: string | null;
}

/** The id is the pregnancy's. */
export interface Delivery {
  id: string;
  deliveredAt: string;
  mode: DeliveryMode;
  attendantUserId: string;
  motherOutcome: string | null;
  notes: string | null;
}

/** The id is that of the child's own record, which knows the rest. */
export interface Newborn {
  id: string;
  pregnancyId: string;
}

export interface PostnatalVisit {
  id: string;
  pregnancyId: string;
  authorUserId: string;
  visitAt: string;
  motherObservations: string | null;
  motherValues: Values<MotherValue>;
  newbornId: string | null;
  newbornObservations: string | null;
  newbornValues: Values<NewbornValue>;
  feeding: InfantFeeding | null;
  adviceGiven: string | null;
  dangerSignsExplained: boolean;
  nextVisitOn: string | null;
}

/** A day of somebody's period. */
export interface MenstrualDay {
  id: string;
  patientId: string;
  day: string;
  flow: MenstrualFlow;
  isPainful: boolean;
}

export const createMaternityTables = () => ({
  pregnancies: new Table<Pregnancy>(),
  prenatalVisits: new Table<PrenatalVisit>(),
  labourObservations: new Table<LabourObservation>(),
  deliveries: new Table<Delivery>(),
  newborns: new Table<Newborn>(),
  postnatalVisits: new Table<PostnatalVisit>(),
  menstrualDays: new Table<MenstrualDay>(),
});
