import { readPreference } from '../state/preferences';
import type { HealthPoint, HealthStore } from './health_store';

const hour = 3_600_000;
const day = 24 * hour;
const month = 30 * day;

interface Written {
  type: HealthPoint['type'];
  every: number;
  value: (index: number) => number;
}

const watch = { sourceName: 'Montre Mwinda', sourceId: 'test.mwinda.watch' };

/**
 * A phone whose owner wears a watch. The preference of that name says how many pulses it writes in a month, or "refused"
 * for somebody who doesn't let them be read.
 */
export function simulateHealthStore(preference: string): HealthStore {
  const setting = readPreference(preference) ?? '';
  const written: Written[] = [
    { type: 'HEART_RATE', every: month / (Number(setting) || 60), value: (index) => 62 + (index % 17) },
    { type: 'BLOOD_PRESSURE_SYSTOLIC', every: 2 * day, value: (index) => 118 + (index % 5) },
    { type: 'BLOOD_PRESSURE_DIASTOLIC', every: 2 * day, value: (index) => 76 + (index % 4) },
    { type: 'BLOOD_OXYGEN', every: day, value: () => 0.97 },
    { type: 'WEIGHT', every: 7 * day, value: (index) => 69 + (index % 3) / 3 },
    { type: 'HEIGHT', every: 15 * day, value: () => 1.72 },
  ];
  return {
    requestReading: async () => setting !== 'refused',

    async read(from, until) {
      return written.flatMap(({ type, every, value }) => {
        const first = Math.ceil(from.getTime() / every);
        const count = Math.max(0, Math.floor(until.getTime() / every) - first + 1);
        return Array.from({ length: count }, (_, offset) => {
          const index = first + offset;
          const start = new Date(Math.floor(index * every));
          return { id: `${type} ${index}`, type, value: value(index), start, ...watch };
        });
      });
    },

    stepsBetween: async (from, until) => Math.round((until.getTime() - from.getTime()) / (12 * 1000)),
  };
}
