import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundAir from '~icons/ic/round-air';
import type { MeasurementTypeCode } from '../../../../contract/measurements/measurement_types';
import { useActivePatientId, useRepresentedPatient } from '../../../core/account/active_patient';
import { keptFamilyProvider } from '../../../core/account/kept_family';
import { failureSentence, Refusal } from '../../../core/errors/refusal';
import type { AnswersTo } from '../../../core/form/answers';
import { FormTask } from '../../../core/form/form_task';
import { typedEarlier } from '../../../core/form/typed_earlier';
import type { Sending } from '../../../core/form/use_questions';
import { push } from '../../../core/navigation/page_stack';
import { useJudgedPatient } from '../../../core/patient/judged_patient';
import { preferGlucoseUnit, preferredUnit } from '../../../core/patient/preferred_unit';
import { usePickLocalized } from '../../../core/text/language';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useMeasurementPages } from '../measurement_pages';
import { isSureOf } from './ask_again';
import { buildMeasurementEntry, type MeasurementOutboxEntry } from './measurement_outbox';
import { manualMeasurementTypes } from './measurement_types';
import { isGrave, OutcomeNote } from './outcome_note';
import { chosenUnit, readingQuestions } from './reading_questions';
import { ReadingsNote } from './readings_note';
import { RecordToFill } from './record_to_fill';
import { measurementRejectionText } from './rejection_text';
import { useTypedReading } from './use_typed_reading';

type Answers = AnswersTo<typeof readingQuestions>;

function entryOf(patientId: string, answers: Answers): MeasurementOutboxEntry {
  const { type, value, diastolic, eye, fasting } = answers;
  // A zero in its place would pass for what somebody has read.
  if (value == null) throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
  const context = {
    BLOOD_GLUCOSE: { fasting },
    INTRAOCULAR_PRESSURE: { eye },
  }[type as string];
  return buildMeasurementEntry(patientId, {
    type,
    value,
    value_secondary: type === 'BLOOD_PRESSURE' ? diastolic : null,
    unit: chosenUnit(answers),
    context,
  });
}

/** Takes a reading that somebody has made with an ordinary instrument; it is safe on the phone before it is sent. */
export function AddReadingScreen({ type }: { type: string | null }) {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  const isForOther = useRepresentedPatient() != null;
  const family = useQuery({ ...keptFamilyProvider, enabled: !isForOther });
  // She may have come to measure a child.
  const hasChildren = !isForOther && family.data?.data.some(({ status }) => status === 'VERIFIED');
  useJudgedPatient(patientId);
  const pages = useMeasurementPages();
  const first: MeasurementTypeCode = manualMeasurementTypes.find((each) => each === type) ?? 'BLOOD_PRESSURE';
  const [start, setStart] = useState<Partial<Answers>>({
    type: first,
    unit: preferredUnit('BLOOD_GLUCOSE') as Answers['unit'],
  });
  const [round, setRound] = useState(0);
  const { outcome, save } = useTypedReading((answers: Answers) => entryOf(patientId ?? '', answers));

  async function saveManualReading(answers: Answers, { typedAt }: Sending): Promise<void> {
    // The form would begin anew, as after a reading that was saved.
    if (!patientId) throw new Error('Nobody knows yet whose reading it is');
    const { type, unit } = answers;
    if (unit) preferGlucoseUnit(unit);
    const { isWaiting } = await save(answers, typedEarlier(typedAt, 'value', 'diastolic'));
    setStart(isWaiting ? answers : { type, unit });
  }

  return (
    <SimplePage
      title={pickLocalized('Ajouter une mesure', 'Add a reading')}
      subtitle={hasChildren && pickLocalized('Pour vous', 'For you')}
      extra={<ActingForBanner />}
    >
      <RecordToFill>
        {outcome && isGrave(outcome) && <OutcomeNote outcome={outcome} />}
        <FormTask
          // After a reading the form begins anew.
          key={round}
          name="reading"
          about={patientId && `${patientId} ${first}`}
          ofNow
          questions={readingQuestions}
          start={start}
          submitLabel={pickLocalized('Enregistrer', 'Save')}
          explain={(failure) =>
            failure instanceof Refusal ? measurementRejectionText(failure.message) : failureSentence(failure)
          }
          isSure={async (answers) => patientId == null || isSureOf([entryOf(patientId, answers)])}
          save={saveManualReading}
          onSaved={() => setRound(round + 1)}
        />
        {outcome && !isGrave(outcome) && <OutcomeNote outcome={outcome} />}
        {first === 'RESPIRATORY_RATE' && (
          <OutlinedButton
            label={pickLocalized('Comptage respiratoire assisté', 'Assisted breath counting')}
            icon={<IcRoundAir />}
            onPress={() => void push(pages.breathing)}
          />
        )}
        <ReadingsNote />
      </RecordToFill>
    </SimplePage>
  );
}
