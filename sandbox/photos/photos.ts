import { photoBuckets } from './buckets';
import { freeLostCases } from './photo_access';
import { photoProcedures } from './procedures';
import { seedPhotoCases } from './seeds';
import { photoViews } from './views';

export const photos = {
  routines: [freeLostCases],
  procedures: [photoProcedures],
  views: [photoViews],
  seeds: [seedPhotoCases],
  buckets: [photoBuckets],
};
