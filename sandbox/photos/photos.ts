import { photoBuckets } from './buckets';
import { photoProcedures } from './procedures';
import { seedPhotoCases } from './seeds';
import { photoViews } from './views';

export const photos = {
  procedures: [photoProcedures],
  views: [photoViews],
  seeds: [seedPhotoCases],
  buckets: [photoBuckets],
};
