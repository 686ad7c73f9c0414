import { seedMeasurements } from './seeds';
import { measurementViews } from './views';

export const measurements = {
  views: [measurementViews],
  seeds: [seedMeasurements],
};
