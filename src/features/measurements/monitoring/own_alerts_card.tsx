import { usePickLocalized } from '../../../core/text/language';
import { DangerNote } from '../readings/danger_note';
import { OutcomeNote } from '../readings/outcome_note';
import { MeasurementAlertsCard } from './measurement_alerts_card';
import { useOpenDanger } from './open_danger';

interface OwnAlertsCardProps {
  patientId: string;
  /** Where other things stand below, and nobody looks for the alerts. */
  onlyOpen?: boolean;
}

/** What to do in danger, and the alerts, for the patient herself and her family. */
export const OwnAlertsCard = ({ patientId, onlyOpen }: OwnAlertsCardProps) => (
  <>
    <GraveAlertNote patientId={patientId} />
    <MeasurementAlertsCard patientId={patientId} isKept onlyOpen={onlyOpen} />
  </>
);

/** Nobody has to send help to a hospital bed. */
export function GraveAlertNote({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const danger = useOpenDanger(patientId);
  if (!danger) return null;
  if (!danger.isTakenByStaff) return <OutcomeNote outcome={danger} />;
  return (
    <DangerNote
      text={pickLocalized(
        "Un soignant a pris cette mesure. Si aucun n'est plus sur place, contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
        'A health worker took this reading. If none is there any more, contact a professional now or use the emergency button.',
      )}
    />
  );
}
