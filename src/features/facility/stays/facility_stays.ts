import type { PlannedAdmissionStatus, StayScope, StayStatus } from '../../../../contract/facility/stays';
import { callAppRpc } from '../../../core/backend/backend';
import { localNow } from '../../../core/state/server_clock';
import { dayFrom, formatIsoDate } from '../../../core/text/dates';
import { vocabulary } from '../../../core/text/vocabulary';
import { facilityRead } from '../console/facility_reads';
import type { StayFilter } from './stay_filter';

const daysBefore = (now: Date, days: number): string => formatIsoDate(dayFrom(now, -days));

interface StayQuestion {
  p_scope: StayScope;
  p_from: string | null;
  p_to: string | null;
}

/** What a filter asks the backend for on that day. */
export const stayQuestion = (filter: Exclude<StayFilter, 'PLANNED'>, now: Date): StayQuestion =>
  filter === 'MONTH'
    ? { p_scope: 'PERIOD', p_from: daysBefore(now, 30), p_to: formatIsoDate(now) }
    : { p_scope: filter, p_from: null, p_to: null };

/** The first day whose planned admissions are listed: one who comes late stays in sight. */
export const plannedFrom = (now: Date): string => daysBefore(now, 1);

export const facilityStaysProvider = (facilityId: string, filter: Exclude<StayFilter, 'PLANNED'>) =>
  facilityRead(
    facilityId,
    `stays ${filter}`,
    async () =>
      (await callAppRpc('facility_stays', { p_org: facilityId, ...stayQuestion(filter, localNow()) })) ?? [],
  );

const plannedSince = (name: string, firstDay: (now: Date) => string) => (facilityId: string) =>
  facilityRead(facilityId, name, async () => {
    const p_from = firstDay(localNow());
    return (await callAppRpc('facility_planned_admissions', { p_org: facilityId, p_from })) ?? [];
  });

export const plannedAdmissionsProvider = plannedSince('planned admissions', plannedFrom);

/** Also of those who came some weeks ago and have no bed of their own yet. */
export const reservationsProvider = plannedSince('reservations', (now) => daysBefore(now, 60));

export const stayStatuses = vocabulary<StayStatus>({
  ADMITTED: ['En cours', 'Ongoing', 'blue'],
  DISCHARGED: ['Sorti', 'Discharged'],
  TRANSFERRED: ['Transféré', 'Transferred'],
  LEFT_AGAINST_ADVICE: ['Parti contre avis', 'Left against advice'],
  DECEASED: ['Décédé', 'Died'],
});

export const dischargeDestinations = vocabulary({
  HOME: ['Domicile', 'Home'],
  OTHER_FACILITY: ['Autre structure', 'Other facility'],
  OTHER: ['Autre', 'Other'],
});

export const plannedAdmissionStatuses = vocabulary<PlannedAdmissionStatus>({
  PLANNED: ['Prévue', 'Planned'],
  ADMITTED: ['Patient arrivé (admission faite)', 'Patient arrived (admitted)'],
  NO_SHOW: ["Ne s'est pas présenté", 'Did not show up'],
  CANCELLED: ['Annulée', 'Cancelled'],
});
