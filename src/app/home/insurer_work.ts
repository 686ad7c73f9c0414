import type { QueryClient } from '@tanstack/react-query';
import type { InvoiceStatus } from '../../../contract/coverage/invoices';
import { complaintsProvider, isOpenComplaint } from '../../features/coverage/complaints/complaints';
import { enrolmentBoardProvider, isUndecided } from '../../features/coverage/enrolments/enrolments';
import { pauseAfter } from '../../features/coverage/growing_list';
import { invoicesProvider } from '../../features/coverage/invoices/invoices';
import { agreementNews } from './coverage_work';
import { readSeldom, type WorkSource } from './work_source';

const toReview: InvoiceStatus[] = ['SUBMITTED', 'UNDER_REVIEW', 'CONTESTED'];
const toPay: InvoiceStatus[] = ['AWAITING_PAYMENT', 'PARTIALLY_PAID'];

/** They grow with the years. */
const pauses = { always: pauseAfter };

/** What waits for whoever runs an insurer. */
export const insurerWork = (holders: QueryClient, organisationId: string): WorkSource[] => {
  const tab = (name: string) => `/coverage?org=${encodeURIComponent(organisationId)}&tab=${name}` as const;
  return [
    {
      told: ['notifInvoiceSubmitted'],
      async read() {
        const invoices = await readSeldom(holders, invoicesProvider(organisationId), pauses);
        const countOf = (statuses: InvoiceStatus[]) =>
          invoices.filter(({ status }) => statuses.includes(status)).length;
        return [
          {
            label: ['Factures à contrôler', 'Invoices to review'],
            count: countOf(toReview),
            opens: tab('invoices'),
          },
          {
            label: ['Factures à payer', 'Invoices to pay'],
            count: countOf(toPay),
            opens: tab('invoices'),
          },
        ];
      },
    },
    {
      told: ['notifInsuranceSubscriptionRequest'],
      async read() {
        const asked = (await readSeldom(holders, enrolmentBoardProvider(organisationId), pauses)).filter(
          isUndecided,
        );
        return [
          {
            label: ["Demandes d'adhésion", 'Membership requests'],
            count: asked.length,
            first: asked[0]?.beneficiary ?? null,
            opens: tab('enrolments'),
          },
        ];
      },
    },
    agreementNews(holders, organisationId),
    {
      told: ['notifCoverageComplaint'],
      async read() {
        const complaints = await readSeldom(holders, complaintsProvider(organisationId), pauses);
        // One that has its answer stays in progress, and waits for nobody here.
        const open = complaints.filter((each) => isOpenComplaint(each) && !each.answer);
        return [
          {
            label: ['Réclamations', 'Complaints'],
            count: open.length,
            first: open[0]?.subject ?? null,
            opens: tab('complaints'),
          },
        ];
      },
    },
  ];
};
