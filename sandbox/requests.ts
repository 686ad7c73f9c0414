import type { ServiceRequests } from '../contract/backend';
import { accountRequests } from './access/requests';
import type { Requests } from './engine/implementation';
import { referenceRequests } from './reference/requests';

export const requests: Requests<ServiceRequests> = {
  ...accountRequests,
  ...referenceRequests,
};
