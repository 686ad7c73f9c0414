import type { BackendTables } from '../contract/backend';
import { identityViews } from './access/views';
import { consultationViews } from './appointments/views';
import { connectViews } from './connect/views';
import type { Inserts, Views } from './engine/implementation';
import { affiliationViews } from './facility/views';
import { geoViews } from './geo/views';
import { helpViews } from './help/views';
import { measurementViews } from './measurements/views';
import { coverageViews } from './payments/views';
import { profileViews } from './profile/views';
import { referenceViews } from './reference/views';

export const views: { [Schema in keyof BackendTables]: Views<BackendTables[Schema]> } = {
  public: {
    ...profileViews,
    ...referenceViews,
    ...connectViews,
    ...geoViews,
    ...helpViews,
    ...consultationViews,
    ...measurementViews,
    ...coverageViews,
    ...affiliationViews,
  },
  identity: { ...identityViews },
};

export const inserts: { [Schema in keyof BackendTables]: Inserts<BackendTables[Schema]> } = {
  public: {},
  identity: {},
};
