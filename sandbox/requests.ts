import type { ServiceRequests } from '../contract/backend';
import type { Requests } from './implementation';
import { accountRequests } from './requests/accounts';
import { referenceRequests } from './requests/reference';

export const requests: Requests<ServiceRequests> = {
  ...accountRequests,
  ...referenceRequests,
};
