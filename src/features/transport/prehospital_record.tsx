import { useQuery } from '@tanstack/react-query';
import { canBe, type MeasurementTypeCode, unitOf } from '../../../contract/measurements/measurement_types';
import type {
  PrehospitalRecordKind,
  PrehospitalRecordParams,
  PrehospitalRecordRow,
  VitalSign,
  VitalSigns,
} from '../../../contract/transport';
import { callAppRpc } from '../../core/backend/backend';
import type { JsonMap } from '../../core/backend/json_map';
import type { FormItem } from '../../core/form/form_item';
import { FormItems } from '../../core/form/form_items';
import { problemsIn } from '../../core/form/form_problems';
import { textOf } from '../../core/form/text_answer';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { parseDecimalField } from '../../core/text/numbers';
import type { Wording } from '../../core/text/wording';
import { measurementRejection } from '../measurements/readings/rejection_text';
import { KeptFormDialog } from './kept_form_dialog';
import { transportMissionProvider } from './mission_detail';
import styles from './prehospital_record.module.css';
import { recordKinds } from './transport_words';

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
  if (value === null) return ['Nombre illisible', 'This is not a number'];
  const [, type] = vitalSigns[sign];
  // Of somebody whose heart has stopped, nothing is counted: a zero is a finding.
  const isPossible = value === 0 || canBe(type, value, unitOf(type), sign === 'bp_diastolic');
  return isPossible ? null : measurementRejection('VALUE_OUT_OF_PLAUSIBLE_RANGE');
}

const holdsSigns = ({ kind }: JsonMap) => kind === 'INITIAL' || kind === 'VITALS';

const signQuestions = signs.map(
  (sign): FormItem => ({
    kind: 'decimal',
    name: sign,
    label: vitalSigns[sign][0],
    // The others say it in their label.
    unit: sign === 'glucose' ? unitOf('BLOOD_GLUCOSE') : undefined,
    check: (typed) => problemWith(sign, typed),
  }),
);

export const recordQuestions: readonly FormItem[] = [
  {
    kind: 'select',
    name: 'kind',
    label: ["Type d'entrée", 'Kind of entry'],
    isLabelHidden: true,
    options: recordKinds.options,
  },
  {
    kind: 'own',
    view: (
      <div className={styles.signs}>
        <FormItems items={signQuestions} />
      </div>
    ),
    when: holdsSigns,
    problems: (answers) => problemsIn(signQuestions, answers),
  },
  { kind: 'text', name: 'note', label: 'Note', lines: 3 },
];

/** What is sent of the answers: of the values only those that can be seen. */
export function readRecord(missionId: string, answers: JsonMap): PrehospitalRecordParams {
  const values: VitalSigns = {};
  for (const sign of holdsSigns(answers) ? signs : []) {
    const value = parseDecimalField(textOf(answers[sign]));
    if (value !== null) values[sign] = value;
  }
  return {
    p_mission: missionId,
    p_kind: answers.kind as PrehospitalRecordKind,
    p_note: textOf(answers.note).trim(),
    p_values: values,
  };
}

export const describeValues = (values: VitalSigns | null): string =>
  Object.entries(values ?? {})
    .map(([sign, value]) => `${sign} ${value}`)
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
    <KeptFormDialog
      keptAs={`prehospital_record ${missionId}`}
      title={pickLocalized('Fiche de prise en charge', 'Prehospital record')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      items={recordQuestions}
      known={{ kind: 'VITALS' }}
      list={mission}
      rowsOf={({ records }) => records ?? []}
      isSame={isSame}
      read={(answers) => readRecord(missionId, answers)}
      create={(sent) => callAppRpc('add_prehospital_record', sent)}
    />
  );
}
