import { queryOptions } from '@tanstack/react-query';
import type { CatalogueOfferRow, CatalogueOrganisationRow } from '../../../../contract/coverage/plans';
import { callAppRpc } from '../../../core/backend/backend';
import type { PickLocalized } from '../../../core/text/language';
import type { Format } from '../../../core/text/use_format';
import { premiumPeriodSuffix } from '../coverage_words';

/** The insurers and mutuals that members can join; the pages of one organisation read the same answer. */
export const insuranceCatalogProvider = queryOptions({
  queryKey: ['insurance_catalog'],
  queryFn: async (): Promise<CatalogueOrganisationRow[]> => (await callAppRpc('insurance_catalog')) ?? [],
});

/** "12,50 USD / mois". */
export const premiumByPeriod = (
  pickLocalized: PickLocalized,
  format: Format,
  offer: Pick<CatalogueOfferRow, 'premium_minor' | 'currency' | 'period'>,
): string =>
  `${format.minorUnits(offer.premium_minor, offer.currency.trim())} ${premiumPeriodSuffix(pickLocalized, offer.period)}`;
