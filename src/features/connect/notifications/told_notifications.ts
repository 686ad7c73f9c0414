import type { QueryClient } from '@tanstack/react-query';
import { authorisedPatientsProvider } from '../../../core/account/authorised_patients';
import { onboardingStateProvider } from '../../../core/account/onboarding';
import { representedPatientsProvider } from '../../../core/account/represented_patients';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { notificationRoute } from './notification_routes';
import type { NotificationRow, ToldNotification } from './notification_service';
import { isAboutPatient, notificationText } from './notification_texts';
import { isCareTeamKey, reader, type Whom } from './whom';

const patientIn = ({ payload: { patient_id: id } }: NotificationRow): string | null =>
  typeof id === 'string' ? id : null;

/** In milliseconds. A list without names is better than none. */
const longestWait = 5_000;

const nullOnFailure = <Answer>(asked: Promise<Answer>): Promise<Answer | null> =>
  withTimeLimit(asked, longestWait).catch(() => null);

/** Says whom each notification is about; only where it isn't its reader alone does somebody have to be asked. */
async function findWhom(
  holders: QueryClient,
  rows: readonly NotificationRow[],
): Promise<(row: NotificationRow) => Whom> {
  const onboarding = holders.getQueryData(onboardingStateProvider.queryKey);
  const ownId = onboarding?.patientId ?? null;
  const isOfOther = (row: NotificationRow) =>
    isAboutPatient(row.titleKey) && (ownId == null || patientIn(row) !== ownId);
  const others = rows.filter(isOfOther);
  if (others.length === 0) return () => reader;

  // Whoever can't be told whether she has children reads what is true in both cases.
  const family = await nullOnFailure(holders.fetchQuery(representedPatientsProvider));
  const children = family?.filter(({ status }) => status === 'VERIFIED') ?? [];
  const hasFamily = family == null || children.length > 0;
  const isProfessional = onboarding?.isPatient === false;
  const isUnknown = (row: NotificationRow) =>
    patientIn(row) != null && !children.some(({ patient_id }) => patient_id === patientIn(row));
  const patients =
    isProfessional && others.some(isUnknown)
      ? await nullOnFailure(holders.fetchQuery(authorisedPatientsProvider))
      : null;

  return (row) => {
    if (!isOfOther(row)) return reader;
    const id = patientIn(row);
    const child = children.find(({ patient_id }) => patient_id === id);
    if (child?.full_name) return { is: 'family', id: child.patient_id, name: child.full_name };
    const patient = patients?.find(({ patientId }) => patientId === id);
    if (patient || isCareTeamKey(row.titleKey) || (isProfessional && !hasFamily))
      // Where her access has ended, the patient would read that she has tried.
      return { is: 'patient', id: patients && !patient ? null : id, name: patient?.label ?? null };
    return hasFamily ? { is: 'someone' } : reader;
  };
}

/** What each notification says to its reader, and where it leads her. */
export async function tellNotifications(
  holders: QueryClient,
  rows: readonly NotificationRow[],
): Promise<ToldNotification[]> {
  const whomIn = await findWhom(holders, rows);
  return rows.map((row) => {
    const { category, titleKey, payload } = row;
    const whom = whomIn(row);
    return {
      ...row,
      text: notificationText(titleKey, whom),
      locations: notificationRoute(category, titleKey, payload, whom),
    };
  });
}
