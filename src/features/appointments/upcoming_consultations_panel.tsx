import { useQuery } from '@tanstack/react-query';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { countedInEnglish, countedInFrench } from '../../core/text/counted';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { Card } from '../../core/ui/lists/card';
import { Expandable } from '../../core/ui/lists/expandable';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { consultationModeLabel } from '../teleconsultation/consultation_modes';
import {
  type UpcomingConsultation,
  upcomingConsultationsProvider,
} from '../teleconsultation/upcoming_consultations';
import { ConsultationEntrance } from './consultation_entrance';
import styles from './upcoming_consultations_panel.module.css';

/** The teleconsultations that are agreed upon: those that can be joined now with the way in, the others in a line. */
export function UpcomingConsultationsPanel() {
  const pickLocalized = usePickLocalized();
  const read = useQuery(upcomingConsultationsProvider);
  const consultations = read.data ?? [];
  const open = consultations.filter(({ isOpen }) => isOpen);
  const later = consultations.filter(({ isOpen }) => !isOpen);
  const next = later.splice(0, open.length > 0 ? 1 : 2);
  return (
    <KeptRoom of={read} name="upcoming_consultations">
      {consultations.length > 0 && (
        <section>
          <SectionTitle title={pickLocalized('Consultations à venir', 'Upcoming consultations')} />
          <div className={styles.list}>
            {open.map((consultation) => (
              <OpenConsultation key={consultation.id} {...consultation} />
            ))}
            {next.length > 0 && (
              <Card>
                {next.map((consultation) => (
                  <LaterConsultation key={consultation.id} {...consultation} />
                ))}
                {later.length > 0 && (
                  <Expandable
                    holdsRows
                    title={pickLocalized(
                      countedInFrench(later.length, 'autre consultation', 'autres consultations'),
                      countedInEnglish(later.length, 'more consultation'),
                    )}
                  >
                    {later.map((consultation) => (
                      <LaterConsultation key={consultation.id} {...consultation} />
                    ))}
                  </Expandable>
                )}
              </Card>
            )}
          </div>
        </section>
      )}
    </KeptRoom>
  );
}

function OpenConsultation({ id, mode, other, startsAt, reason, isOpen, iAmDoctor }: UpcomingConsultation) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const ModeIcon = mode === 'AUDIO' ? IcRoundCall : IcRoundVideocam;
  return (
    <div className={styles.card}>
      <h3 className={styles.other}>
        <ModeIcon role="img" aria-label={consultationModeLabel(pickLocalized, mode)} />
        {other}
      </h3>
      <p>{[format.nearDay(startsAt), format.time(startsAt), reason].filter(Boolean).join(' • ')}</p>
      <ConsultationEntrance appointmentId={id} isOpen={isOpen} iAmDoctor={iAmDoctor} />
    </div>
  );
}

function LaterConsultation({ id, mode, other, startsAt, reason, isOpen, iAmDoctor }: UpcomingConsultation) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const when = [format.nearDay(startsAt), format.time(startsAt), consultationModeLabel(pickLocalized, mode)];
  return (
    <Expandable title={other} subtitle={[...when, reason].filter(Boolean).join(' • ')}>
      <ConsultationEntrance appointmentId={id} isOpen={isOpen} iAmDoctor={iAmDoctor} />
    </Expandable>
  );
}
