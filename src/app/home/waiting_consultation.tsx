import { useQuery } from '@tanstack/react-query';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { usePickLocalized } from '../../core/text/language';
import {
  isDueNow,
  upcomingConsultationsProvider,
} from '../../features/teleconsultation/upcoming_consultations';
import type { PatientLines } from './patient_news';

/** A doctor may be waiting in the room; the panel of all consultations stands further down. */
export function useWaitingConsultation(): PatientLines {
  const pickLocalized = usePickLocalized();
  // Each new answer also tells that time has passed.
  const { data = [], isLoading, dataUpdatedAt } = useQuery(upcomingConsultationsProvider);
  const due = dataUpdatedAt > 0 ? data.filter((each) => !each.iAmDoctor && isDueNow(each)) : [];
  return {
    isLoading,
    lines: due.map(({ id, other, hasStarted }) => ({
      icon: <IcRoundVideocam />,
      tone: 'green',
      title: pickLocalized('Téléconsultation maintenant', 'Teleconsultation now'),
      subtitle: [other, hasStarted && pickLocalized('Le médecin a commencé', 'The doctor has begun')]
        .filter(Boolean)
        .join(' • '),
      opens: `/teleconsult/${encodeURIComponent(id)}`,
    })),
  };
}
