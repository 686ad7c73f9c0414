import type { NotificationTitleKey } from '../../contract/connect/notification_title_key';
import type { TransportStatus } from '../../contract/transport';
import { managersOf } from '../account/managers';
import { mayWork } from '../engine/at_work';
import type { World } from '../engine/world';
import type { TransportMission } from './tables';

type Mission = Readonly<TransportMission>;
type News = Extract<NotificationTitleKey, `notifTransport${string}`>;

/** With a patient on board a crew goes on to the end, whatever becomes of its approval on the way. */
const carrying: readonly TransportStatus[] = ['PATIENT_ON_BOARD', 'IN_TRANSPORT', 'HANDED_OVER'];

export const isInCrew = (
  tables: World['tables'],
  { crewUserIds, status }: Mission,
  userId: string | null,
): boolean =>
  userId !== null && crewUserIds.includes(userId) && (carrying.includes(status) || mayWork(tables, userId));

/** Gives a vehicle back that was on its way for a mission. */
export function freeVehicle({ vehicles }: World['tables'], vehicleId: string | null): void {
  const vehicle = vehicles.get(vehicleId);
  if (vehicle?.status === 'ON_MISSION') vehicles.update(vehicle.id, { status: 'AVAILABLE' });
}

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
