import { useActivePatientId } from '../../../core/account/active_patient';
import { useWording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { useOpenDanger } from '../monitoring/open_danger';
import { AnsweredReadings, type ReadingMeaning } from '../readings/answered_readings';
import { isEmergency, nobodyTold, savedReading } from '../readings/evaluations';
import { OutcomeNote } from '../readings/outcome_note';
import { UnsentReadings } from '../readings/unsent_readings';

/** What the note above them says of a danger isn't said twice. */
function MeaningBelowAlert({ evaluation, isKnownHereAlone, children }: ReadingMeaning) {
  const text = useWording();
  const above = useOpenDanger(useActivePatientId() ?? '');
  if (!above || !isEmergency(evaluation))
    return <OutcomeNote outcome={{ evaluation, isKnownHereAlone }}>{children}</OutcomeNote>;
  return (
    <InfoNote icon={savedReading.icon(evaluation)} tone="red">
      {children}
      {evaluation !== above.evaluation && <p>{text(savedReading.wording(evaluation))}</p>}
      {isKnownHereAlone && !above.isKnownHereAlone && <p>{text(nobodyTold)}</p>}
    </InfoNote>
  );
}

/** What a patient still has to hear of readings that she has sent, and which of them haven't gone yet. */
export const ReadingsOnPhone = ({ patientId }: { patientId: string }) => (
  <>
    <AnsweredReadings patientId={patientId} Meaning={MeaningBelowAlert} />
    <UnsentReadings patientId={patientId} />
  </>
);
