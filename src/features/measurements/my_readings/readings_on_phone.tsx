import { useWording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { AnsweredReadings, type ReadingMeaning } from '../readings/answered_readings';
import { isEmergency, nobodyTold, savedReading } from '../readings/evaluations';
import { OutcomeNote } from '../readings/outcome_note';
import { UnsentReadings } from '../readings/unsent_readings';

/** The alert above says what to do in an emergency, and has the buttons. */
function MeaningBelowAlert({ evaluation, isKnownHereAlone, children }: ReadingMeaning) {
  const text = useWording();
  if (!isEmergency(evaluation))
    return <OutcomeNote outcome={{ evaluation, isKnownHereAlone }}>{children}</OutcomeNote>;
  return (
    <InfoNote icon={savedReading.icon(evaluation)} tone="red">
      {children}
      <p>{text(savedReading.wording(evaluation))}</p>
      {isKnownHereAlone && <p>{text(nobodyTold)}</p>}
    </InfoNote>
  );
}

interface ReadingsOnPhoneProps {
  patientId: string;
  isBelowAlert: boolean;
}

/** What a patient still has to hear of readings that she has sent, and which of them haven't gone yet. */
export const ReadingsOnPhone = ({ patientId, isBelowAlert }: ReadingsOnPhoneProps) => (
  <>
    <AnsweredReadings patientId={patientId} Meaning={isBelowAlert ? MeaningBelowAlert : undefined} />
    <UnsentReadings patientId={patientId} />
  </>
);
