import { useQuery } from '@tanstack/react-query';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import IcRoundBiotech from '~icons/ic/round-biotech';
import { keptFamilyProvider } from '../../core/account/kept_family';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { labelled, type Wording } from '../../core/text/wording';
import { useNotificationActions } from '../../features/connect/notifications/notification_centre';
import {
  familyDangersProvider,
  type ToldNotification,
} from '../../features/connect/notifications/notification_service';
import { openLocations } from '../../features/connect/notifications/open_locations';
import { useStandingAlertsOf } from '../../features/measurements/monitoring/open_danger';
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

const isReading = ({ titleKey }: ToldNotification) => titles[titleKey] === concerning;

const patientIn = ({ payload }: ToldNotification) => String(payload.patient_id ?? '');

/** Whether it leads to the pages of a family: whoever cares for patients reads of theirs at work. */
const isInFamily = ({ locations: [page] }: ToldNotification) => /^\/(results|family)\b/.test(page ?? '');

/** A page of their own have only those for whom she acts: she must open nobody else's record. */
const isOfChild = (row: ToldNotification) => isReading(row) && row.locations[0]?.startsWith('/family/');

/** The children about whose readings she was told, and whether what she was told still holds. */
function useChildrenInDanger(news: readonly ToldNotification[]) {
  const children = [...new Set(news.filter(isOfChild).map(patientIn))];
  const { standing, isLoading } = useStandingAlertsOf(children);
  // What came of a reading that was sent later has its own card.
  const { data: answered = [] } = useQuery(answeredProvider);
  const isOver = (row: ToldNotification) => {
    const id = patientIn(row);
    const alerts = standing[children.indexOf(id)];
    // Where nobody can tell, she reads of it once.
    const hasPassed = alerts ? alerts.every(({ severity }) => severity !== 'URGENT') : row.read;
    return hasPassed || answered.some(({ _patient }) => _patient === id);
  };
  return { isLoading, isOver };
}

/**
 * What laboratories have found that can't wait, until she has opened it, and dangerous values of her children, as long as
 * they endanger them. Her own readings have a line of their own.
 */
export function useToldDangers(patientId: string): PatientLines {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { markRead } = useNotificationActions();
  const { data: news = [], isLoading } = useQuery(familyDangersProvider);
  const family = useQuery({ ...keptFamilyProvider, enabled: news.length > 0 });
  // Once a child has come of age, or has died, the mother reads nothing more here.
  const lost = family.data?.data.filter(({ status }) => status !== 'VERIFIED');
  const isOfLost = (row: ToldNotification) => lost?.some(({ patient_id }) => patient_id === patientIn(row));
  const told = news.filter((row) => titles[row.titleKey] && isInFamily(row) && !isOfLost(row));
  const children = useChildrenInDanger(told);
  const dangers = told.filter((row) => !isReading(row) || !children.isOver(row));
  const alike = (row: ToldNotification) =>
    dangers.filter((other) => patientIn(other) === patientIn(row) && isReading(other) === isReading(row));
  const nameOf = useNamesOf(
    dangers.flatMap((row) => (patientIn(row) === patientId ? [] : { _patient: patientIn(row) })),
  );
  return {
    isLoading: isLoading || family.isLoading || children.isLoading,
    lines: dangers
      // A correction says more than what it corrects.
      .filter((row) => alike(row)[0] === row)
      .map((row) => ({
        icon: isReading(row) ? <IcOutlineMonitorHeart /> : <IcRoundBiotech />,
        tone: 'red',
        title: labelled(pickLocalized, titles[row.titleKey], nameOf({ _patient: patientIn(row) })),
        subtitle: `${format.moment(row.createdAt)} • ${pickLocalized("Voyez ce qu'il faut faire.", 'See what to do.')}`,
        opens: () => {
          markRead(alike(row));
          openLocations(row.locations);
        },
      })),
  };
}
