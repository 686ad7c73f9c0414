import type { OtherTitleKey } from '../../contract/connect/notification_title_key';
import { paperNotice } from '../../contract/facility/documents';
import { hasConsole } from '../../contract/facility/facilities';
import { managersOf } from '../account/managers';
import { isNight } from '../engine/night';
import type { World } from '../engine/world';
import { daysLeft, documentBoard } from './documents';
import { plannedAt } from './planned_admissions';

/** How many days before its end a paper is spoken of again. */
const noticeDays = [0, 7, 30, paperNotice];

/** Tells those who run a facility once of each thing. */
export function remind(
  world: World,
  organisationId: string,
  what: string,
  titleKey: OtherTitleKey,
  about: Record<string, string> = {},
): void {
  const { tables, clock } = world;
  const id = `${organisationId} ${what}`;
  if (tables.facilityReminders.get(id)) return;
  tables.facilityReminders.insert({ id, sentAt: clock.now() });
  for (const userId of managersOf(tables, organisationId)) {
    world.notify(userId, {
      category: 'FACILITY_ADMIN',
      titleKey,
      payload: { org_id: organisationId, ...about },
    });
  }
}

function remindOfPapers(world: World, organisationId: string): void {
  for (const { requirement_code, state, expires_on } of documentBoard(world, organisationId)) {
    const left = daysLeft(world.clock, expires_on);
    // Whoever has sent the new one already has nothing left to do.
    if (state !== 'TO_RENEW' || left === null) continue;
    const notice = noticeDays.find((days) => left <= days);
    remind(world, organisationId, `${requirement_code} ${expires_on} ${notice}`, 'notifFacilityDocExpiring');
  }
}

/** What the managers of facilities hear by the clock. */
export function remindManagers(world: World): void {
  const { tables, clock } = world;
  if (isNight(world)) return;
  const today = clock.today();
  for (const organisation of tables.organisations.where(hasConsole)) {
    if (managersOf(tables, organisation.id).length === 0) continue;
    const isExpected = plannedAt(tables, organisation.id).some(
      ({ status, plannedFor }) => status === 'PLANNED' && clock.dayOf(plannedFor) === today,
    );
    if (isExpected) remind(world, organisation.id, `planned ${today}`, 'notifPlannedAdmissionsToday');
    remindOfPapers(world, organisation.id);
  }
}
