import { measurementProcedures } from './procedures';
import { seedMeasurements } from './seeds';
import { measurementViews } from './views';

export const measurements = {
  procedures: [measurementProcedures],
  views: [measurementViews],
  seeds: [seedMeasurements],
};
