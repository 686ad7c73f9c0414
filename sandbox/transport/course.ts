import type { NotificationTitleKey } from '../../contract/connect/notification_title_key';
import { managersOf } from '../account/managers';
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
  userId: string | null,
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

export const tellService = (world: World, mission: Mission, titleKey: News): void =>
  tell(world, mission, managersOf(world.tables, mission.organisationId), titleKey);
