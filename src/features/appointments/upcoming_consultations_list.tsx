import { useQuery } from '@tanstack/react-query';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { WhatAbout } from '../../core/ui/buttons/what_about';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { consultationModeLabel } from '../teleconsultation/consultation_modes';
import {
  type UpcomingConsultation,
  upcomingConsultationsProvider,
} from '../teleconsultation/upcoming_consultations';
import { ConsultationEntrance } from './consultation_entrance';
import styles from './upcoming_consultations_list.module.css';

/** The teleconsultations that are agreed upon, each with the way in. */
export function UpcomingConsultationsList() {
  const pickLocalized = usePickLocalized();
  const read = useQuery(upcomingConsultationsProvider);
  return (
    <KeptRoom of={read} name="upcoming_consultations">
      {read.data && read.data.length > 0 && (
        <section>
          <SectionTitle title={pickLocalized('Consultations à venir', 'Upcoming consultations')} />
          <div className={styles.list}>
            {read.data.map((consultation) => (
              <ConsultationToCome key={consultation.id} {...consultation} />
            ))}
          </div>
        </section>
      )}
    </KeptRoom>
  );
}

function ConsultationToCome({ id, mode, other, startsAt, reason, isOpen, iAmDoctor }: UpcomingConsultation) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const ModeIcon = mode === 'AUDIO' ? IcRoundCall : IcRoundVideocam;
  const when = [format.nearDay(startsAt), format.time(startsAt)];
  return (
    <div className={styles.card}>
      <h3 className={styles.other}>
        <ModeIcon role="img" aria-label={consultationModeLabel(pickLocalized, mode)} />
        {other}
      </h3>
      <p>{[...when, reason].filter(Boolean).join(' • ')}</p>
      <WhatAbout value={[other, ...when].join(' ')}>
        <ConsultationEntrance
          appointmentId={id}
          iAmDoctor={iAmDoctor}
          disabled={!isOpen}
          hint={
            !isOpen &&
            pickLocalized(
              "Le bouton s'active une heure avant l'heure prévue.",
              'The button turns on one hour before the scheduled time.',
            )
          }
        />
      </WhatAbout>
    </div>
  );
}
