import { queryOptions, useQuery } from '@tanstack/react-query';
import { convertMeasurement, unitOf } from '../../../contract/measurements/measurement_types';
import type {
  PrehospitalRecordParams,
  PrehospitalRecordRow,
  VitalSign,
  VitalSigns,
} from '../../../contract/transport';
import { callAppRpc } from '../../core/backend/backend';
import { entriesInOrder } from '../../core/backend/json_map';
import { type AnswersTo, given } from '../../core/form/answers';
import { findBegunForm } from '../../core/form/begun_form';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { noteOfObservation, withoutTrueTime } from '../../core/form/observation_note';
import { readUnsavedPages } from '../../core/form/unsaved_answers';
import { pushView } from '../../core/navigation/page_stack';
import { preferGlucoseUnit, preferredUnit } from '../../core/patient/preferred_unit';
import { filledIn, inUnits, pressure, vital } from '../../core/patient/vital_questions';
import { type PickLocalized, pickLocalized, usePickLocalized } from '../../core/text/language';
import { labelled, type Wording } from '../../core/text/wording';
import { transportMissionProvider } from './mission_detail';
import { explainTransport, recordKinds } from './transport_words';

const labels: Record<VitalSign, Wording> = {
  bp_systolic: 'TA sys (mmHg)',
  bp_diastolic: 'TA dia (mmHg)',
  heart_rate: ['Pouls (bpm)', 'Pulse (bpm)'],
  respiratory_rate: ['Fréq. respiratoire (/min)', 'Resp. rate (/min)'],
  spo2: 'SpO2 (%)',
  temperature: ['Température (°C)', 'Temperature (°C)'],
  glucose: ['Glycémie', 'Glucose'],
  gcs: 'Glasgow',
};
const signs = Object.keys(labels) as VitalSign[];

const kindQuestion = [
  {
    kind: 'select',
    name: 'kind',
    label: ["Type d'entrée", 'Kind of entry'],
    isLabelHidden: true,
    options: recordKinds.options,
    assumed: 'VITALS',
  },
] as const satisfies Questions;

const hasValues = given(kindQuestion, ({ kind }) => kind === 'INITIAL' || kind === 'VITALS');

const asked = { isUnitInLabel: true, mayBeZero: true } as const;

export const recordQuestions = [
  ...kindQuestion,
  {
    kind: 'row',
    items: [
      ...pressure(['bp_systolic', 'bp_diastolic'], [labels.bp_systolic, labels.bp_diastolic], asked),
      vital('heart_rate', 'HEART_RATE', { ...asked, label: labels.heart_rate }),
      vital('respiratory_rate', 'RESPIRATORY_RATE', { ...asked, label: labels.respiratory_rate }),
      vital('spo2', 'SPO2', { ...asked, label: labels.spo2 }),
      vital('temperature', 'BODY_TEMPERATURE', { ...asked, label: labels.temperature }),
    ],
    when: hasValues,
  },
  ...inUnits('glucose', 'glucose_unit', 'BLOOD_GLUCOSE', {
    label: labels.glucose,
    mayBeZero: true,
    when: hasValues,
  }),
  vital('gcs', 'GLASGOW_SCORE', { ...asked, label: labels.gcs, when: hasValues }),
  { kind: 'text', name: 'note', label: 'Note', lines: 3 },
] as const satisfies Questions;

const glucoseUnit = unitOf('BLOOD_GLUCOSE');

/** The backend knows one unit of glucose; what a meter has shown in another one stands in the note as well. */
export function recordOf(
  missionId: string,
  { kind, note, glucose_unit, ...values }: AnswersTo<typeof recordQuestions>,
): PrehospitalRecordParams {
  const { glucose, ...others } = filledIn(values);
  const record = { p_mission: missionId, p_kind: kind, p_note: note, p_values: filledIn(values) };
  const shownIn = glucose_unit ?? preferredUnit('BLOOD_GLUCOSE');
  if (glucose === undefined || shownIn === glucoseUnit) return record;
  const shown = labelled(pickLocalized, labels.glucose, `${glucose} ${shownIn}`);
  return {
    ...record,
    p_note: [note, shown].filter(Boolean).join('\n'),
    p_values: { ...others, glucose: convertMeasurement('BLOOD_GLUCOSE', glucose, shownIn, glucoseUnit) },
  };
}

/** As they are stored, such as "bp_systolic 120". */
export const writtenValues = (values: VitalSigns | null): string =>
  entriesInOrder(values ?? {}, signs)
    .map(([sign, value]) => `${sign} ${value}`)
    .join(', ');

export const describeValues = (pickLocalized: PickLocalized, values: VitalSigns | null): string =>
  entriesInOrder(values ?? {}, signs)
    .map(([sign, value]) => {
      const label = Object.hasOwn(labels, sign) ? labels[sign as VitalSign] : sign;
      const unit = sign === 'glucose' ? ` ${glucoseUnit}` : '';
      return labelled(pickLocalized, label, `${value}${unit}`);
    })
    .join(', ');

const isSame = (row: PrehospitalRecordRow, sent: PrehospitalRecordParams): boolean =>
  row.kind === sent.p_kind &&
  withoutTrueTime(row.note ?? '') === sent.p_note &&
  signs.every((sign) => row.values?.[sign] === sent.p_values[sign]);

const keptNameOf = (missionId: string, openedAt: number | '') =>
  `prehospital_record ${missionId} ${openedAt}`;

async function readWaiting(missionId: string): Promise<number[]> {
  const start = keptNameOf(missionId, '');
  const pages = [...(await readUnsavedPages()).keys()].filter((page) => page.startsWith(start));
  return pages.map((page) => Number(page.slice(start.length))).sort((one, other) => one - other);
}

/** The entries that couldn't be sent yet, by when each was opened, in milliseconds; the first one first. */
export const waitingRecordsProvider = (missionId: string) =>
  queryOptions({
    queryKey: ['waiting_prehospital_records', missionId],
    queryFn: () => readWaiting(missionId),
    staleTime: 0,
  });

export const openPrehospitalRecord = (missionId: string, openedAt: number): Promise<unknown> =>
  pushView(<PrehospitalRecordDialog missionId={missionId} openedAt={openedAt} />, 'dialog');

export async function addPrehospitalRecord(missionId: string): Promise<unknown> {
  const waiting = await readWaiting(missionId);
  const begun = await findBegunForm(waiting, (openedAt) => keptNameOf(missionId, openedAt));
  return openPrehospitalRecord(missionId, begun ?? Date.now());
}

/** Takes what a crew has seen, measured or done. */
function PrehospitalRecordDialog({ missionId, openedAt }: { missionId: string; openedAt: number }) {
  const pickLocalized = usePickLocalized();
  const mission = transportMissionProvider(missionId);
  // Read again on opening: an equal entry that the phone doesn't know yet would pass for this one.
  useQuery(mission);
  return (
    <FormDialog
      name="prehospital_record"
      about={`${missionId} ${openedAt}`}
      stays
      title={pickLocalized('Fiche de prise en charge', 'Prehospital record')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={recordQuestions}
      start={{ glucose_unit: preferredUnit('BLOOD_GLUCOSE') }}
      explain={explainTransport}
      save={async (answers, { createOnce, ...sending }) => {
        if (answers.glucose != null && answers.glucose_unit) preferGlucoseUnit(answers.glucose_unit);
        const record = recordOf(missionId, answers);
        const trueNote = await noteOfObservation(sending, pickLocalized, record.p_values);
        return createOnce(
          {
            list: mission,
            rowsOf: ({ records }) => records ?? [],
            isSame,
            madeAt: (row) => row.at,
            create: (sent) =>
              callAppRpc('add_prehospital_record', { ...sent, p_note: trueNote(sent.p_note) }),
          },
          record,
        );
      }}
    />
  );
}
