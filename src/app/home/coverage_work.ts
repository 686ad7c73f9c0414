import type { QueryClient } from '@tanstack/react-query';
import { agreementsProvider, isMyTurn } from '../../features/coverage/agreements/agreements';
import { invoicesProvider } from '../../features/coverage/invoices/invoices';
import { rarelyRead, type WorkSource } from './work_source';

const tabOf = (organisationId: string, tab: 'agreements' | 'invoices') =>
  `/coverage?org=${encodeURIComponent(organisationId)}&tab=${tab}` as const;

/** Before they are signed, no care is covered under them. */
export const agreementsToSign = (holders: QueryClient, organisationId: string): WorkSource => ({
  told: [],
  async read() {
    const agreements = await holders.fetchQuery({ ...agreementsProvider(organisationId), ...rarelyRead });
    return [
      {
        label: ['Accords à signer', 'Agreements to sign'],
        count: agreements.filter(isMyTurn).length,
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
