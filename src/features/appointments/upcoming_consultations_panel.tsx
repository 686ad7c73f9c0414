import { useQuery } from '@tanstack/react-query';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { consultationModeLabel } from './appointments';
import { ConsultationEntrance } from './consultation_entrance';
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
      <ConsultationEntrance appointmentId={id} isOpen={isOpen} iAmDoctor={iAmDoctor} />
    </li>
  );
}
