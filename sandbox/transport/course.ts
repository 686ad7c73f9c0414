import type { NotificationTitleKey } from '../../contract/connect/notification_title_key';
import type { World } from '../engine/world';
import type { TransportMission } from './tables';

type Mission = Readonly<TransportMission>;
type News = Extract<NotificationTitleKey, `notifTransport${string}`>;

export const isInCrew = ({ crewUserIds }: Mission, userId: string | null): boolean =>
  userId !== null && crewUserIds.includes(userId);

/** Adds the present status to what has happened so far. */
export function writeEvent(
  { tables, clock }: World,
  { id: missionId, status }: Mission,
  userId: string,
  note: string | null = null,
): void {
  tables.transportEvents.insert({ missionId, status, userId, note, at: clock.now() });
}

export function tell(
  world: World,
  { priority }: Mission,
  userIds: Iterable<string>,
  titleKey: News,
  except?: string,
): void {
  for (const userId of new Set(userIds)) {
    if (userId === except) continue;
    world.notify(userId, {
      category: 'TRANSPORT_MISSION',
      titleKey,
      priority: priority === 'SCHEDULED' ? 'normal' : 'urgent',
    });
  }
}

/** Whoever decides for the ambulance service. */
export function dispatchersOf({ tables }: World, organisationId: string): string[] {
  const managers = tables.affiliations.where(
    (each) => each.organisationId === organisationId && each.isManager && each.status === 'CONFIRMED',
  );
  const { ownerUserId } = tables.organisations.mustGet(organisationId);
  return [...(ownerUserId ? [ownerUserId] : []), ...managers.map(({ userId }) => userId)];
}

export const tellService = (world: World, mission: Mission, titleKey: News): void =>
  tell(world, mission, dispatchersOf(world, mission.organisationId), titleKey);
