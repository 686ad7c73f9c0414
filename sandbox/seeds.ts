import { seedPeople } from './seeds/people';
import { seedProviders } from './seeds/providers';
import type { World } from './world';

/** In this order: a later one builds on the rows of the earlier ones. */
const seeds: ((world: World) => void)[] = [seedPeople, seedProviders];

export function sowSeeds(world: World): void {
  for (const sow of seeds) sow(world);
}
