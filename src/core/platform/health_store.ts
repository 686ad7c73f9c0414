import { readPreference } from '../state/preferences';

const healthDataTypes = [
  'HEART_RATE',
  'BLOOD_PRESSURE_SYSTOLIC',
  'BLOOD_PRESSURE_DIASTOLIC',
  'BLOOD_OXYGEN',
  'BLOOD_GLUCOSE',
  'BODY_TEMPERATURE',
  'WEIGHT',
  'HEIGHT',
  'RESPIRATORY_RATE',
  'STEPS',
] as const;

/** What an application or a watch has written into the phone's own store of health data. */
export interface HealthPoint {
  /** Empty where the store doesn't tell it. */
  id: string;
  type: (typeof healthDataTypes)[number];
  /** Null for what is no number. */
  value: number | null;
  start: Date;
  sourceName: string;
  sourceId: string;
}

export interface HealthStore {
  /** Whether the person lets the application read these. */
  requestReading(): Promise<boolean>;
  read(from: Date, until: Date): Promise<HealthPoint[]>;
  /** All sources together, without what two of them have counted both; null for none. */
  stepsBetween(from: Date, until: Date): Promise<number | null>;
}

const simulatedStoreKey = 'tuvela.simulated_health_store';

/** Null where it can't be reached, as from any browser; developers can simulate one. */
export async function readHealthStore(): Promise<HealthStore | null> {
  if (import.meta.env.MODE === 'sandbox' && readPreference(simulatedStoreKey) != null)
    return (await import('./simulated_health_store')).simulateHealthStore(simulatedStoreKey);
  return null;
}
