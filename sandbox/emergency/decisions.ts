import type { Decision } from '../engine/implementation';
import { widenSearches } from './waves';

export const emergencyDecisions: Record<string, Decision> = {
  widen_emergency: {
    title: 'Let the next wave of alerts go out',
    subjects: ({ emergencies }) =>
      emergencies
        .where(({ status, zonesExhausted }) => status === 'OPEN' && !zonesExhausted)
        .map(({ id, category, wave, createdAt }) => ({
          id,
          label: `${category}, wave ${wave}, ${createdAt.slice(11, 16)}`,
        })),
    decide(id, world) {
      world.tables.emergencies.update(id, { waveStartedAt: world.clock.now({ minutes: -2 }) });
      widenSearches(world);
    },
  },
};
