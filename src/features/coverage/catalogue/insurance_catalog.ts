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

export const premiumOf = (
  format: Format,
  { premium_minor, currency }: Pick<CatalogueOfferRow, 'premium_minor' | 'currency'>,
): string => format.minorUnits(premium_minor, currency.trim());

/** "12,50 USD / mois". */
export const premiumByPeriod = (
  pickLocalized: PickLocalized,
  format: Format,
  offer: Pick<CatalogueOfferRow, 'premium_minor' | 'currency' | 'period'>,
): string => `${premiumOf(format, offer)} ${premiumPeriodSuffix(pickLocalized, offer.period)}`;
