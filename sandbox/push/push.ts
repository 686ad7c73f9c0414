import { pushListings } from './listings';

export const push = {
  listings: [pushListings],
};
