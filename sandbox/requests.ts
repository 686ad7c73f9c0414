import type { ServiceRequests } from '../contract/backend';
import type { Requests } from './implementation';
import { accountRequests } from './requests/accounts';

export const requests: Requests<ServiceRequests> = {
  ...accountRequests,
};
