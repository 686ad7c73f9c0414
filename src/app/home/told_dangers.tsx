import { useQuery } from '@tanstack/react-query';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import IcRoundBiotech from '~icons/ic/round-biotech';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { labelled, type Wording } from '../../core/text/wording';
import { useNotificationActions } from '../../features/connect/notifications/notification_centre';
import {
  type ToldNotification,
  urgentNewsProvider,
} from '../../features/connect/notifications/notification_service';
import { openLocations } from '../../features/connect/notifications/open_locations';
import { answeredProvider } from './answered_readings_card';
import type { PatientLines } from './patient_news';
import { useNamesOf } from './reading_places';

const concerning: Wording = ['Mesure préoccupante', 'Concerning reading'];

const titles: Partial<Record<string, Wording>> = {
  notifLabResultAvailable: ["Résultat d'analyse urgent", 'Urgent test result'],
  notifLabResultCorrected: ["Résultat d'analyse corrigé", 'Corrected test result'],
  notifMeasurementUrgent: concerning,
  notifCaregiverMeasurementAlert: concerning,
};

const patientIn = ({ payload }: ToldNotification) => String(payload.patient_id ?? '');

/**
 * What laboratories have found that can't wait, and dangerous values of her children, until she has opened it. It leads
 * to the pages of a family: her own readings have a line of their own, and her patients theirs.
 */
export function useToldDangers(patientId: string): PatientLines {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { data: news = [], isLoading } = useQuery(urgentNewsProvider);
  const { data: answered = [] } = useQuery(answeredProvider);
  const { markRead } = useNotificationActions();
  const isInFamily = ({ titleKey, locations: [page] }: ToldNotification) =>
    titles[titleKey] !== undefined && /^\/(results|family)\b/.test(page ?? '');
  // What came of a reading that was sent later has its own card.
  const isTold = (row: ToldNotification) =>
    titles[row.titleKey] === concerning && answered.some(({ _patient }) => _patient === patientIn(row));
  const dangers = news.filter((row) => isInFamily(row) && !isTold(row));
  const alike = (row: ToldNotification) =>
    dangers.filter((other) => patientIn(other) === patientIn(row) && other.locations[0] === row.locations[0]);
  const nameOf = useNamesOf(
    dangers.flatMap((row) => (patientIn(row) === patientId ? [] : { _patient: patientIn(row) })),
  );
  return {
    isLoading,
    lines: dangers
      // A correction says more than what it corrects.
      .filter((row) => alike(row)[0] === row)
      .map((row) => ({
        icon: titles[row.titleKey] === concerning ? <IcOutlineMonitorHeart /> : <IcRoundBiotech />,
        tone: 'red',
        title: labelled(
          pickLocalized,
          titles[row.titleKey] ?? concerning,
          nameOf({ _patient: patientIn(row) }),
        ),
        subtitle: `${format.moment(row.createdAt)} • ${pickLocalized("Voyez ce qu'il faut faire.", 'See what to do.')}`,
        opens: () => {
          markRead(alike(row));
          openLocations(row.locations);
        },
      })),
  };
}
