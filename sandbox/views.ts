import type { BackendTables } from '../contract/backend';
import type { Inserts, Views } from './implementation';
import { identityViews } from './views/accounts';

export const views: { [Schema in keyof BackendTables]: Views<BackendTables[Schema]> } = {
  public: {},
  identity: { ...identityViews },
};

export const inserts: { [Schema in keyof BackendTables]: Inserts<BackendTables[Schema]> } = {
  public: {},
  identity: {},
};
