import type { BackendTables } from '../contract/backend';
import type { Inserts, Views } from './implementation';
import { identityViews } from './views/accounts';
import { affiliationViews } from './views/affiliations';
import { connectViews } from './views/connect';
import { consultationViews } from './views/consultations';
import { coverageViews } from './views/coverage';
import { geoViews } from './views/geo';
import { helpViews } from './views/help';
import { measurementViews } from './views/measurements';
import { profileViews } from './views/profile';
import { referenceViews } from './views/reference';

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
