import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { sharedWork } from '../../../core/state/shared_work';
import { growingList } from '../growing_list';

/** What an organisation has billed, or was billed. */
export const invoicesProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['org_invoices', organisationId],
    queryFn: async () => (await callAppRpc('org_invoices', { p_org: organisationId, p_status: null })) ?? [],
    ...growingList,
  });

/** One invoice, as that organisation sees it. */
export interface InvoiceKey {
  invoiceId: string;
  organisationId: string;
}

export const invoiceProvider = ({ invoiceId, organisationId }: InvoiceKey) =>
  queryOptions({
    queryKey: ['invoice_detail', invoiceId, organisationId],
    async queryFn() {
      const invoice = await callAppRpc('invoice_detail', { p_invoice: invoiceId, p_org: organisationId });
      if (!invoice) throw new Error('The invoice has no details');
      return invoice;
    },
    ...sharedWork,
  });

/** An insurer reads it before it accepts less than was billed. */
export const whoPaysTheRest = [
  "Ce que vous n'acceptez pas, c'est la personne soignée qui le paie.",
  "What you don't accept is paid by the patient.",
] as const;

export const explainInvoice = refusalSentences({
  AGREEMENT_REQUIRED: [
    "Aucun accord n'était en vigueur avec l'organisme le jour du soin. La facture reste en brouillon.",
    'No agreement was in force with the insurer on the day of care. The invoice remains a draft.',
  ],
  ALREADY_DECIDED: [
    'La facture a changé entre-temps : regardez où elle en est.',
    'The invoice has changed meanwhile: see where it stands.',
  ],
  ALREADY_EXISTS: [
    'Ce numéro ou cette référence existe déjà : écrivez-en un autre.',
    'This number or reference exists already: write another one.',
  ],
  AMOUNT_NOT_ALLOWED: [
    'Ce montant est nul, ou plus élevé que ce qui est facturé ou dû.',
    'This amount is zero, or higher than what is billed or due.',
  ],
  FIELDS_MISSING: [
    'Il manque quelque chose, ou un montant est illisible : vérifiez chaque champ.',
    "Something is missing, or an amount can't be read: check each field.",
  ],
  LINES_UNDECIDED: ["Décidez d'abord de chaque ligne.", 'Decide on every line first.'],
});
