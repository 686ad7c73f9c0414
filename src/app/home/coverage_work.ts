import type { QueryClient } from '@tanstack/react-query';
import { agreementsProvider, isMyTurn } from '../../features/coverage/agreements/agreements';
import { unseenEnds } from '../../features/coverage/agreements/ended_agreements';
import { invoicesProvider } from '../../features/coverage/invoices/invoices';
import { rarelyRead, type WorkSource } from './work_source';

const tabOf = (organisationId: string, tab: 'agreements' | 'invoices') =>
  `/coverage?org=${encodeURIComponent(organisationId)}&tab=${tab}` as const;

/** Without one that both have signed, and neither has stopped, no care is covered. */
export const agreementNews = (holders: QueryClient, organisationId: string): WorkSource => ({
  told: [],
  async read() {
    const agreements = await holders.fetchQuery({ ...agreementsProvider(organisationId), ...rarelyRead });
    const ended = await unseenEnds(agreements);
    return [
      {
        label: ['Accords à signer', 'Agreements to sign'],
        count: agreements.filter(isMyTurn).length,
        opens: tabOf(organisationId, 'agreements'),
      },
      {
        label: ['Accords suspendus ou terminés', 'Agreements suspended or ended'],
        count: ended.length,
        first: ended[0] ? `${ended[0].insurer} ↔ ${ended[0].provider}` : null,
        isUrgent: true,
        opens: tabOf(organisationId, 'agreements'),
      },
    ];
  },
});

/** They aren't paid before the insurer has the documents or the words that it wants. */
export const invoicesToComplete = (holders: QueryClient, organisationId: string): WorkSource => ({
  told: [],
  async read() {
    const invoices = await holders.fetchQuery({ ...invoicesProvider(organisationId), ...rarelyRead });
    const asked = invoices.filter(({ status }) => status === 'DOCUMENTS_REQUESTED' || status === 'CONTESTED');
    return [
      {
        label: ['Factures à compléter', 'Invoices to complete'],
        count: asked.length,
        first: asked[0]?.insurer ?? null,
        opens: tabOf(organisationId, 'invoices'),
      },
    ];
  },
});
