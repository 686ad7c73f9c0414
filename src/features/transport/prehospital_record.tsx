import { useQuery } from '@tanstack/react-query';
import { canBe, type MeasurementTypeCode, unitOf } from '../../../contract/measurements/measurement_types';
import type {
  PrehospitalRecordParams,
  PrehospitalRecordRow,
  VitalSign,
  VitalSigns,
} from '../../../contract/transport';
import { callAppRpc } from '../../core/backend/backend';
import { entriesInOrder } from '../../core/backend/json_map';
import { type AnswersTo, given } from '../../core/form/answers';
import { FormDialog } from '../../core/form/form_dialog';
import type { FormItem, Questions } from '../../core/form/form_item';
import { pushView } from '../../core/navigation/page_stack';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import { parseDecimalField } from '../../core/text/numbers';
import { type Wording, wordingText } from '../../core/text/wording';
import { measurementRejectionText } from '../measurements/readings/rejection_text';
import { transportMissionProvider } from './mission_detail';
import { explainTransport, recordKinds } from './transport_words';

const vitalSigns: Record<VitalSign, [label: Wording, type: MeasurementTypeCode]> = {
  bp_systolic: ['TA sys (mmHg)', 'BLOOD_PRESSURE'],
  bp_diastolic: ['TA dia (mmHg)', 'BLOOD_PRESSURE'],
  heart_rate: [['Pouls (bpm)', 'Pulse (bpm)'], 'HEART_RATE'],
  respiratory_rate: [['Fréq. respiratoire (/min)', 'Resp. rate (/min)'], 'RESPIRATORY_RATE'],
  spo2: ['SpO2 (%)', 'SPO2'],
  temperature: [['Température (°C)', 'Temperature (°C)'], 'BODY_TEMPERATURE'],
  glucose: [['Glycémie', 'Glucose'], 'BLOOD_GLUCOSE'],
  gcs: ['Glasgow', 'GLASGOW_SCORE'],
};
const signs = Object.keys(vitalSigns) as VitalSign[];

function problemWith(sign: VitalSign, typed: string): Wording | null {
  const value = parseDecimalField(typed);
  const [, type] = vitalSigns[sign];
  // Of somebody whose heart has stopped, nothing is counted: a zero is a finding.
  const isPossible = !value || canBe(type, value, unitOf(type), sign === 'bp_diastolic');
  return isPossible ? null : measurementRejectionText('VALUE_OUT_OF_PLAUSIBLE_RANGE');
}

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

const signQuestion = (sign: VitalSign) =>
  ({
    kind: 'decimal',
    name: sign,
    label: vitalSigns[sign][0],
    // The others say it in their label.
    unit: sign === 'glucose' ? unitOf('BLOOD_GLUCOSE') : undefined,
    check: (typed) => problemWith(sign, typed),
  }) as const satisfies FormItem;

export const recordQuestions = [
  ...kindQuestion,
  {
    kind: 'row',
    items: signs.map(signQuestion),
    when: given(kindQuestion, ({ kind }) => kind === 'INITIAL' || kind === 'VITALS'),
  },
  { kind: 'text', name: 'note', label: 'Note', lines: 3 },
] as const satisfies Questions;

export function recordOf(
  missionId: string,
  { kind, note, ...values }: AnswersTo<typeof recordQuestions>,
): PrehospitalRecordParams {
  const measured = signs.filter((sign) => values[sign] !== null).map((sign) => [sign, values[sign]]);
  return { p_mission: missionId, p_kind: kind, p_note: note, p_values: Object.fromEntries(measured) };
}

export const describeValues = (pickLocalized: PickLocalized, values: VitalSigns | null): string =>
  entriesInOrder(values ?? {}, signs)
    .map(([sign, value]) => {
      const label = Object.hasOwn(vitalSigns, sign) ? vitalSigns[sign as VitalSign][0] : sign;
      const unit = sign === 'glucose' ? ` ${unitOf('BLOOD_GLUCOSE')}` : '';
      return `${wordingText(pickLocalized, label)}\u00a0: ${value}${unit}`;
    })
    .join(', ');

const isSame = (row: PrehospitalRecordRow, sent: PrehospitalRecordParams): boolean =>
  row.kind === sent.p_kind &&
  (row.note ?? '') === sent.p_note &&
  signs.every((sign) => row.values?.[sign] === sent.p_values[sign]);

export const addPrehospitalRecord = (missionId: string): Promise<unknown> =>
  pushView(<PrehospitalRecordDialog missionId={missionId} />, 'dialog');

/** Takes what a crew has seen, measured or done. */
function PrehospitalRecordDialog({ missionId }: { missionId: string }) {
  const pickLocalized = usePickLocalized();
  const mission = transportMissionProvider(missionId);
  // Read again on opening: an equal entry that the phone doesn't know yet would pass for this one.
  useQuery(mission);
  return (
    <FormDialog
      name="prehospital_record"
      about={missionId}
      title={pickLocalized('Fiche de prise en charge', 'Prehospital record')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={recordQuestions}
      explain={explainTransport}
      save={(answers, { createOnce }) =>
        createOnce(
          {
            list: mission,
            rowsOf: ({ records }) => records ?? [],
            isSame,
            madeAt: (row) => row.at,
            create: (sent) => callAppRpc('add_prehospital_record', sent),
          },
          recordOf(missionId, answers),
        )
      }
    />
  );
}
