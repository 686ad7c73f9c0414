import { seedApplications } from './seeds/applications';
import { seedAppointments } from './seeds/appointments';
import { seedCareTeams } from './seeds/care_teams';
import { seedConversations } from './seeds/conversations';
import { seedCoverage } from './seeds/coverage';
import { seedFacilities } from './seeds/facilities';
import { seedMeasurements } from './seeds/measurements';
import { seedNotifications } from './seeds/notifications';
import { seedPeople } from './seeds/people';
import { seedProviders } from './seeds/providers';
import { seedSupport } from './seeds/support';
import type { World } from './world';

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
