import type { FacilityDashboard } from '../../contract/facility/facilities';
import type { World } from '../engine/world';
import { bedsOf } from './beds';
import { documentBoard } from './documents';
import { plannedAt } from './planned_admissions';
import { servicesOf } from './services';
import { staffFigures } from './staff/figures';
import { isToClose, staysOf } from './stays';

/** How the facility stands now. Each figure counts the rows of the list that its tile opens. */
export function dashboardOf(world: World, organisationId: string): Omit<FacilityDashboard, 'organization'> {
  const { tables, clock } = world;
  const isToday = (instant: string | null) => instant !== null && clock.dayOf(instant) === clock.today();
  const papers = documentBoard(world, organisationId);
  const services = servicesOf(tables, organisationId);
  const withStatus = (status: string) => services.filter((service) => service.status === status).length;
  const stays = staysOf(tables, organisationId);
  const endedToday = stays.filter(({ dischargedAt }) => isToday(dischargedAt));
  const transferredToday = endedToday.filter(({ status }) => status === 'TRANSFERRED').length;
  const { toVerify, ...staff } = staffFigures(world, organisationId);
  const beds = services.flatMap(({ id }) => bedsOf(tables, id));
  return {
    documents: {
      missing: papers.filter(({ mandatory, state }) => mandatory && state === 'MISSING').length,
      to_renew: papers.filter(({ state }) => state === 'TO_RENEW' || state === 'EXPIRED').length,
      staff_to_verify: toVerify,
    },
    ...staff,
    services: {
      ACTIVE: withStatus('ACTIVE'),
      TEMPORARILY_CLOSED: withStatus('TEMPORARILY_CLOSED'),
      IN_PREPARATION: withStatus('IN_PREPARATION'),
      UNAVAILABLE: withStatus('UNAVAILABLE'),
    },
    stays: {
      current: stays.filter(({ dischargedAt }) => dischargedAt === null).length,
      admitted_today: stays.filter(({ admittedAt }) => isToday(admittedAt)).length,
      discharged_today: endedToday.length - transferredToday,
      transferred_today: transferredToday,
      planned_today: plannedAt(tables, organisationId).filter(
        ({ status, plannedFor }) => status === 'PLANNED' && isToday(plannedFor),
      ).length,
      to_close: stays.filter(isToClose).length,
    },
    beds: {
      available: beds.filter(({ state }) => state === 'AVAILABLE').length,
      occupied: beds.filter(({ state }) => state === 'OCCUPIED').length,
      declared: services.reduce((sum, { declaredBeds }) => sum + (declaredBeds ?? 0), 0),
      operational: beds.filter(({ state }) => state !== 'UNAVAILABLE').length,
    },
    exports_to_validate: tables.facilityExports.where(
      (each) => each.organisationId === organisationId && each.validatedAt === null,
    ).length,
  };
}
