import { useQuery } from '@tanstack/react-query';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import { usePickLocalized } from '../../core/text/language';
import { useOpenDanger } from '../../features/measurements/monitoring/open_danger';
import { answeredProvider } from './answered_readings_card';
import type { PatientLines } from './patient_news';

/** A dangerous reading of her own, for as long as the page of her readings warns of it. */
export function useOwnDanger(patientId: string): PatientLines {
  const pickLocalized = usePickLocalized();
  const danger = useOpenDanger(patientId);
  // What came of a reading that was sent later leads to the same page.
  const { data: answered = [] } = useQuery(answeredProvider);
  const isTold = answered.some(({ _patient, _label }) => _patient === patientId && _label === undefined);
  const isLoading = danger === undefined;
  if (!danger || isTold) return { isLoading, lines: [] };
  return {
    isLoading,
    lines: [
      {
        icon: <IcOutlineMonitorHeart />,
        tone: 'red',
        title: pickLocalized('Mesure préoccupante', 'Concerning reading'),
        subtitle: pickLocalized("Voyez ce qu'il faut faire.", 'See what to do.'),
        opens: '/measurements',
      },
    ],
  };
}
