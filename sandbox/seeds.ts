import { seedPeople } from './account/seeds';
import { seedFacilities } from './application/facility_seeds';
import { seedProviders } from './application/provider_seeds';
import { seedApplications } from './application/seeds';
import { seedAppointments } from './appointments/seeds';
import { seedCareTeams } from './care_team/seeds';
import { seedConversations } from './connect/conversation_seeds';
import { seedNotifications } from './connect/notification_seeds';
import type { World } from './engine/world';
import { seedSupport } from './help/seeds';
import { seedMeasurements } from './measurements/seeds';
import { seedCoverage } from './payments/seeds';

/** In this order: a later one builds on the rows of the earlier ones. */
const seeds: ((world: World) => void)[] = [
  seedPeople,
  seedProviders,
  seedApplications,
  seedFacilities,
  seedCareTeams,
  seedAppointments,
  seedMeasurements,
  seedCoverage,
  seedConversations,
  seedSupport,
  seedNotifications,
];

export function sowSeeds(world: World): void {
  for (const sow of seeds) sow(world);
}
