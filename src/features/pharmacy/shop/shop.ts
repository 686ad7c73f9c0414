import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { ShopAvailability } from '../../../../contract/pharmacy/shop';
import { callAppRpc } from '../../../core/backend/backend';

export type ShopFilter = ShopAvailability | 'ALL';

const shopKey = (organisationId: string) => ['my_shop', organisationId];

/** What a pharmacy sells, as far as the search and the filter let it through. Each sale at the counter changes its stock. */
export const myShopProvider = (organisationId: string, searched: string, filter: ShopFilter) =>
  queryOptions({
    queryKey: [...shopKey(organisationId), searched, filter],
    queryFn: () =>
      callAppRpc('my_shop', {
        p_org: organisationId,
        p_q: searched,
        p_availability: filter === 'ALL' ? null : filter,
      }),
    staleTime: 0,
  });

/** After a change every search may find something else. */
export const readShopAgain = (holders: QueryClient, organisationId: string): void =>
  void holders.invalidateQueries({ queryKey: shopKey(organisationId) });
