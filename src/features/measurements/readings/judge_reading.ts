import {
  isFeverInTreatment,
  type JudgedPatient,
  type JudgedReading,
  judge,
} from '../../../../contract/measurements/judgement';
import { oldestAlarm } from '../../../../contract/measurements/limits';
import type { MeasurementEvaluation } from '../../../../contract/measurements/readings';
import { currentHolders } from '../../../core/account/holders';
import { momentOf } from '../../../core/offline/written_moment';
import { knownPatients } from '../../../core/patient/judged_patient';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { serverNow } from '../../../core/state/server_clock';
import { type Evaluation, isEmergency } from './evaluations';
import { MeasurementOutbox, type MeasurementOutboxEntry } from './measurement_outbox';
import { type MeasurementRow, measurementsProvider } from './measurements';

/** What a reading means to whoever has taken it. */
export interface Meaning {
  evaluation: Evaluation | null;
  /** What it would mean if she were pregnant, where this phone doesn't know and it would be graver. */
  ifPregnant?: 'SEEN_TODAY' | 'URGENT_VALUE' | null;
  /** An emergency by what this phone alone knows, such as a pregnancy: nobody else has been told. */
  isKnownHereAlone?: boolean;
}

/** The gravest first; one that stands here is never covered by one below it. */
const byGravity: readonly (Evaluation | null)[] = [
  'FEVER_IN_TREATMENT',
  'URGENT_VALUE',
  'SEEN_TODAY',
  'ALERT_RAISED',
  'SEEN_SOON',
  'ISOLATED_BREACH_REMEASURE',
  null,
];

const graver = (one: Evaluation | null, other: Evaluation | null): Evaluation | null =>
  byGravity.indexOf(one) < byGravity.indexOf(other) ? one : other;

/** Of several readings that came together. */
export const graverMeaning = (one: Meaning, other: Meaning): Meaning => ({
  evaluation: graver(one.evaluation, other.evaluation),
  ifPregnant: one.ifPregnant === 'URGENT_VALUE' ? one.ifPregnant : (other.ifPregnant ?? one.ifPregnant),
  isKnownHereAlone: one.isKnownHereAlone || other.isKnownHereAlone,
});

const evaluations = {
  NOW: 'URGENT_VALUE',
  TODAY: 'SEEN_TODAY',
  SOON: 'SEEN_SOON',
  AGAIN: 'ISOLATED_BREACH_REMEASURE',
} as const satisfies Record<string, Evaluation>;

function evaluationOf(
  reading: JudgedReading,
  patient: JudgedPatient,
  others: readonly JudgedReading[] = [],
): Evaluation | null {
  if (isFeverInTreatment(reading, patient)) return 'FEVER_IN_TREATMENT';
  const judgement = judge(reading, patient, others);
  return judgement && evaluations[judgement.urgency];
}

/** Whoever waits for what she has to do doesn't wait for earlier readings. */
const longestWait = 3_000;

/** What the backend has of her, as far as this phone can tell. */
async function storedReadings(patientId: string): Promise<MeasurementRow[]> {
  const list = measurementsProvider(patientId);
  const holders = currentHolders();
  return withTimeLimit(holders.fetchQuery({ ...list, staleTime: 0 }), longestWait).catch(
    () => holders.getQueryData(list.queryKey) ?? [],
  );
}

/** Whether a reading that was sent has turned out to be wrong since: it says nothing any more. */
export const isWithdrawn = async (reading: MeasurementOutboxEntry): Promise<boolean> =>
  (await storedReadings(reading._patient)).some(
    ({ type, value, measuredAt, status }) =>
      status === 'ENTERED_IN_ERROR' &&
      type === reading.type &&
      value === reading.value &&
      measuredAt.getTime() === Date.parse(reading.measured_at),
  );

/** What was measured of the same kind before. */
async function othersLike(reading: MeasurementOutboxEntry): Promise<JudgedReading[]> {
  const { _patient, type, client_id, context } = reading;
  const stored = await storedReadings(_patient);
  const waiting = (await MeasurementOutbox.read()).filter(
    (other) => other._patient === _patient && other.type === type && other.client_id !== client_id,
  );
  const eye = context?.eye ?? null;
  return [
    ...waiting.filter((other) => (other.context?.eye ?? null) === eye),
    ...stored
      .filter(
        (other) =>
          other.type === type &&
          other.id !== client_id &&
          other.eye === eye &&
          other.status !== 'ENTERED_IN_ERROR',
      )
      .map(({ value, secondaryValue, unit, measuredAt }) => ({
        type,
        value,
        value_secondary: secondaryValue,
        unit,
        measured_at: measuredAt.toISOString(),
      })),
  ];
}

/** A device may hold what was measured months ago, and a phone what has waited for weeks: neither calls anybody. */
const isTooOld = (reading: MeasurementOutboxEntry): boolean =>
  serverNow().getTime() - momentOf(reading.measured_at, reading).getTime() > oldestAlarm * 86_400_000;

/** What this phone says of a reading by itself, taken at a bed or at home. */
async function judgeHere(reading: MeasurementOutboxEntry): Promise<Meaning> {
  if (isTooOld(reading)) return { evaluation: null };
  const patients = await knownPatients(currentHolders(), reading._patient);
  const meaning = (patient: JudgedPatient, others?: JudgedReading[]) =>
    evaluationOf(reading, patient, others);
  const alone = patients.map((patient) => meaning(patient)).reduce(graver, null);
  const others = alone === 'ISOLATED_BREACH_REMEASURE' ? await othersLike(reading) : [];
  const evaluation = patients.map((patient) => meaning(patient, others)).reduce(graver, null);
  const ifPregnant = patients
    .filter(({ mayBePregnant }) => mayBePregnant)
    .map((patient) => meaning({ ...patient, situations: [...(patient.situations ?? []), 'pregnancy'] }))
    .find((each) => each === 'SEEN_TODAY' || each === 'URGENT_VALUE');
  return {
    evaluation,
    ifPregnant: ifPregnant && graver(evaluation, ifPregnant) !== evaluation ? ifPregnant : null,
  };
}

/**
 * What a reading means, by the backend's word and by what this phone knows itself: whoever has no network must not take
 * a dangerous value for a harmless one, and nobody else may have heard of a pregnancy yet.
 */
export async function judgeReading(
  reading: MeasurementOutboxEntry,
  answered: MeasurementEvaluation | null = null,
): Promise<Meaning> {
  // It asks for a proper reading, and says nothing else.
  if (reading.estimate) return { evaluation: answered };
  // A phone whose storage fails still tells what the backend has said.
  const own = await judgeHere(reading).catch((): Meaning => ({ evaluation: null }));
  const evaluation = graver(answered, own.evaluation);
  // With its other answers it has told those who care for her.
  const isUntold = answered == null || answered === 'ISOLATED_BREACH_REMEASURE';
  return { ...own, evaluation, isKnownHereAlone: isEmergency(evaluation) && isUntold };
}

/** Whether a reading that waits on this phone is an emergency; whatever else it means is said once it has arrived. */
export async function judgeUnsent(reading: MeasurementOutboxEntry): Promise<Evaluation | null> {
  if (reading.estimate || isTooOld(reading)) return null;
  const known = await knownPatients(currentHolders(), reading._patient);
  // At the bed of somebody whom this phone has never listed a nurse is warned once too often, not once too seldom.
  const isUnlisted = known.length === 0 && reading._label !== undefined;
  const patients = isUnlisted ? [{ bornOn: null }] : known;
  return patients.map((patient) => evaluationOf(reading, patient)).find(isEmergency) ?? null;
}

/** A reading as this phone keeps it: one that is an emergency says so on the home page until it has been sent. */
export async function markGrave<Reading extends MeasurementOutboxEntry>(reading: Reading): Promise<Reading> {
  const isGrave = await judgeUnsent(reading).then(Boolean, () => false);
  return isGrave ? { ...reading, isGrave } : reading;
}
