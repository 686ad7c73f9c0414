import { useState } from 'react';
import IcRoundBluetooth from '~icons/ic/round-bluetooth';
import { useActivePatientId } from '../../../core/account/active_patient';
import { failureSentence, Refusal } from '../../../core/errors/refusal';
import type { AnswersTo } from '../../../core/form/answers';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { typedEarlier } from '../../../core/form/typed_earlier';
import type { Sending } from '../../../core/form/use_questions';
import { push } from '../../../core/navigation/page_stack';
import { useJudgedPatient } from '../../../core/patient/judged_patient';
import { vital } from '../../../core/patient/vital_questions';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useMeasurementPages } from '../measurement_pages';
import { PhoneMeasureNotice } from '../phone_sensors/phone_measure_notice';
import { buildMeasurementEntry } from '../readings/measurement_outbox';
import { isGrave, OutcomeNote } from '../readings/outcome_note';
import { RecordToFill } from '../readings/record_to_fill';
import { measurementRejectionText } from '../readings/rejection_text';
import { useTypedReading } from '../readings/use_typed_reading';

const questions = [
  vital('reading', 'BODY_TEMPERATURE', {
    label: ['Lecture du thermomètre', 'Thermometer reading'],
    required: true,
  }),
  {
    kind: 'select',
    name: 'site',
    label: ['Site de mesure', 'Measurement site'],
    options: {
      ORAL: ['Buccale', 'Oral'],
      AXILLARY: ['Axillaire (aisselle)', 'Axillary'],
      TYMPANIC: ['Auriculaire (tympan)', 'Tympanic (ear)'],
      FOREHEAD: ['Frontale', 'Forehead'],
      RECTAL: ['Rectale', 'Rectal'],
    },
    assumed: 'AXILLARY',
  },
  {
    kind: 'select',
    name: 'thermometer',
    label: ['Type de thermomètre', 'Thermometer type'],
    options: { DIGITAL: ['Numérique', 'Digital'], INFRARED: ['Infrarouge', 'Infrared'] },
    assumed: 'DIGITAL',
  },
] as const satisfies Questions;

type Answers = AnswersTo<typeof questions>;

const saved: Wording = ['Enregistrée.', 'Saved.'];
const waits: Wording = [
  'Enregistrée sur le téléphone, envoi au retour du réseau.',
  'Saved on the phone, sent when the network is back.',
];
const outOfRange: Wording = [
  'Valeur refusée (hors des limites possibles).',
  'Value refused (outside possible limits).',
];

function explain(failure: unknown): Wording {
  if (!(failure instanceof Refusal)) return failureSentence(failure);
  const { message } = failure;
  return message === 'VALUE_OUT_OF_PLAUSIBLE_RANGE' ? outOfRange : measurementRejectionText(message);
}

/** Takes what a medical thermometer shows, with where and by what it was taken: a phone can't measure that. */
export function ThermometerScreen() {
  const pickLocalized = usePickLocalized();
  const { devices } = useMeasurementPages();
  const patientId = useActivePatientId();
  useJudgedPatient(patientId);
  const [start, setStart] = useState<Partial<Answers>>({});
  const [round, setRound] = useState(0);
  const { outcome, save } = useTypedReading(({ reading, site, thermometer }: Answers) =>
    buildMeasurementEntry(patientId ?? '', {
      type: 'BODY_TEMPERATURE',
      value: reading,
      unit: '°C',
      context: { method: 'THERMOMETER_READING', site, thermometer },
    }),
  );

  async function saveThermometerReading(answers: Answers, { typedAt }: Sending): Promise<void> {
    // The form would begin anew, as after a reading that was saved.
    if (!patientId) throw new Error('Nobody knows yet whose reading it is');
    await save(answers, typedEarlier(typedAt, 'reading'));
    const { site, thermometer } = answers;
    setStart({ site, thermometer });
  }

  return (
    <SimplePage title="Smart Temperature" extra={<ActingForBanner />}>
      <PhoneMeasureNotice
        notice={[
          'Le téléphone ne mesure pas la température du corps : utilisez un thermomètre médical, puis notez sa lecture ou connectez-le en Bluetooth.',
          'The phone does not measure body temperature: use a medical thermometer, then enter its reading or connect it via Bluetooth.',
        ]}
      />
      <OutlinedButton
        label={pickLocalized('Thermomètre Bluetooth (Mes appareils)', 'Bluetooth thermometer (My devices)')}
        icon={<IcRoundBluetooth />}
        onPress={() => void push(devices)}
      />
      <RecordToFill>
        {outcome && isGrave(outcome) && <OutcomeNote outcome={outcome} saved={saved} waits={waits} />}
        <FormTask
          // After a reading the form begins anew.
          key={round}
          name="thermometer"
          about={patientId}
          ofNow
          questions={questions}
          start={start}
          // What was just saved isn't saved again.
          isReady={({ reading }) => reading != null || outcome == null}
          submitLabel={pickLocalized('Enregistrer', 'Save')}
          explain={explain}
          save={saveThermometerReading}
          onSaved={() => setRound(round + 1)}
        />
        {outcome && !isGrave(outcome) && <OutcomeNote outcome={outcome} saved={saved} waits={waits} />}
      </RecordToFill>
    </SimplePage>
  );
}
