import { geoProcedures } from './procedures';
import { geoViews } from './views';

export const geo = {
  procedures: [geoProcedures],
  views: [geoViews],
};
