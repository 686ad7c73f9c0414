import { useQuery } from '@tanstack/react-query';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundPlayArrow from '~icons/ic/round-play-arrow';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { consultationModeLabel } from './appointments';
import { type UpcomingConsultation, upcomingConsultationsProvider } from './upcoming_consultations';
import styles from './upcoming_consultations_panel.module.css';

/** The teleconsultations that are agreed upon, each with the way in. */
export function UpcomingConsultationsPanel() {
  const pickLocalized = usePickLocalized();
  const read = useQuery(upcomingConsultationsProvider);
  const consultations = read.data ?? [];
  return (
    <KeptRoom of={read} name="upcoming_consultations">
      {consultations.length > 0 && (
        <section>
          <SectionTitle title={pickLocalized('Consultations à venir', 'Upcoming consultations')} />
          <ul className={styles.list}>
            {consultations.map((consultation) => (
              <ConsultationCard key={consultation.id} {...consultation} />
            ))}
          </ul>
        </section>
      )}
    </KeptRoom>
  );
}

function ConsultationCard({ id, mode, other, startsAt, reason, isOpen, iAmDoctor }: UpcomingConsultation) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const ModeIcon = mode === 'AUDIO' ? IcRoundCall : IcRoundVideocam;
  return (
    <li className={styles.card}>
      <h3 className={styles.other}>
        <ModeIcon role="img" aria-label={consultationModeLabel(pickLocalized, mode)} />
        {other}
      </h3>
      <p>{[format.nearDay(startsAt), format.time(startsAt), reason].filter(Boolean).join(' • ')}</p>
      <PrimaryButton
        icon={<IcRoundPlayArrow />}
        label={
          iAmDoctor
            ? pickLocalized('Démarrer la consultation', 'Start the consultation')
            : pickLocalized('Rejoindre la consultation', 'Join the consultation')
        }
        disabled={!isOpen}
        onPress={() => push(`/teleconsult/${encodeURIComponent(id)}`)}
      />
      {!isOpen && (
        <p className={styles.hint}>
          {pickLocalized(
            "Le bouton s'active une heure avant l'heure prévue.",
            'The button turns on one hour before the scheduled time.',
          )}
        </p>
      )}
    </li>
  );
}
