import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { DangerNote } from '../readings/danger_note';
import { nobodyTold, savedReading } from '../readings/evaluations';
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
  const text = useWording();
  const danger = useOpenDanger(patientId);
  if (!danger) return null;
  const { evaluation, isTakenByStaff, isKnownHereAlone } = danger;
  return (
    <>
      <DangerNote
        text={
          isTakenByStaff
            ? pickLocalized(
                "Un soignant a pris cette mesure. Si aucun n'est plus sur place, contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
                'A health worker took this reading. If none is there any more, contact a professional now or use the emergency button.',
              )
            : savedReading.label(pickLocalized, evaluation)
        }
      />
      {isKnownHereAlone && !isTakenByStaff && (
        <InfoNote icon={savedReading.icon(evaluation)} tone="red">
          {text(nobodyTold)}
        </InfoNote>
      )}
    </>
  );
}
