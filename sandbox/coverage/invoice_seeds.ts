/*
 * Seeds the hospital's invoices for one membership, in states from draft to closed. For each, a
 * local helper writes the coverage check it refers to, builds the lines with newLine, has
 * reckonLines work out the shares and derives payments, due day and events from the status and
 * three ages in days. Amounts are reckoned and not typed in, so they follow the plan. The
 * membership must have been seeded before, because reckonLines looks it up.
 */
import type { InvoiceStatus, LineDecision } from '../../contract/coverage/invoices';
import type { ServiceCategory } from '../../contract/coverage/plans';
import { seedUserId } from '../account/seeds';
import { addDays } from '../engine/days';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { reckonLines } from './invoice_reviews';
import { newLine } from './invoices';
import { totalOf } from './reckoning';

type Care = [category: ServiceCategory, label: string, priceMinor: number, decision?: LineDecision];

/**
 * The same 30 days as paymentTermsDays in the seeded agreements. It is not read from them, so a
 * change there has to be made here too.
 */
const paymentTerm = 30;
const membershipId = seedId('membership PATIENT 48210377');
const providerId = seedId('organisation HOSPITAL');

/**
 * Exported so that tests can find an invoice by its number.
 */
export const seedInvoiceId = (number: string): string => seedId(`invoice ${number}`);

/** What the hospital has charged the mutual: one invoice in each state, one of them late, one sent twice. */
export function seedInvoices(world: World): void {
  const { tables, clock } = world;

  const invoice = (
    number: string,
    /** How long ago the care was given, sent and decided on. */
    [caredAgo, sentAgo, decidedAgo]: [number, number?, number?],
    status: InvoiceStatus,
    care: Care[],
    more: { note?: string; paid?: number } = {},
  ) => {
    const { note = null, paid } = more;
    const serviceDate = clock.today({ days: -caredAgo });
    // Built from the day of care and the last three digits of the number: HE-0126 ends in -126417
    // and HE-0127 in -127417, so two invoices for the same day still have checks of their own.
    const checkReference = `VC-${serviceDate.replaceAll('-', '')}-${number.slice(-3)}417`;
    tables.coverageChecks.insert({
      reference: checkReference,
      providerId,
      membershipId,
      category: care[0]?.[0] ?? 'OTHER',
      serviceDate,
      result: 'ACTIVE_ELIGIBLE',
      createdAt: clock.now({ days: -caredAgo }),
    });
    // Id, status and note come after newLine and replace what it made. The id is fixed by number
    // and position, and a line without a decision keeps the status that newLine gives.
    const written = care.map(([service_category, label, unit_price_minor, decision], index) => ({
      ...newLine({
        service_category,
        service_date: serviceDate,
        label,
        code: '',
        quantity: 1,
        unit_price_minor,
      }),
      id: seedId(`invoice line ${number} ${index}`),
      ...(decision && { status: decision }),
      note: decision === 'REFUSED' || decision === 'CONTESTED' ? 'Ordonnance manquante' : null,
    }));
    // Reckoned before the invoice is inserted, so it is not yet in the table itself, while those
    // seeded earlier are.
    const lines = reckonLines(world, { membershipId }, written);
    // Unlike in balanceOf, PAID counts here: a paid invoice keeps the day on which it was due.
    const isDue = status === 'AWAITING_PAYMENT' || status === 'PARTIALLY_PAID' || status === 'PAID';
    const granted = totalOf(lines.map(({ insurerMinor }) => insurerMinor)) ?? 0;
    // A stated amount wins. Otherwise a paid or closed invoice has been paid in full, and the rest
    // get 0, which leaves their payments empty.
    const amountMinor = paid ?? (status === 'PAID' || status === 'CLOSED' ? granted : 0);
    // Without a decision this falls back to today, but then it goes unused: the invoices below
    // that lack one are submitted or drafts, with no due day and no payment.
    const decidedOn = clock.today({ days: -(decidedAgo ?? 0) });
    // The steps that have not happened are left out of the history. The last event carries the
    // invoice's present status, so a closed invoice goes straight from SUBMITTED to CLOSED.
    const event = (happened: InvoiceStatus, daysAgo: number, by: string, told: string | null = null) => ({
      at: clock.now({ days: -daysAgo }),
      status: happened,
      by,
      note: told,
    });
    tables.providerInvoices.insert({
      id: seedInvoiceId(number),
      membershipId,
      providerId,
      number,
      checkReference,
      status,
      lines,
      dueOn: isDue ? addDays(decidedOn, paymentTerm) : null,
      decisionNote: note,
      payments: amountMinor > 0 ? [{ paidOn: decidedOn, amountMinor, reference: `VIR-${number}` }] : [],
      events: [
        event('DRAFT', caredAgo, seedUserId('HOSPITAL')),
        ...(sentAgo === undefined ? [] : [event('SUBMITTED', sentAgo, seedUserId('HOSPITAL'))]),
        ...(decidedAgo === undefined ? [] : [event(status, decidedAgo, seedUserId('INSURANCE'), note)]),
      ],
      createdAt: clock.now({ days: -caredAgo }),
    });
  };

  // The calls run from the oldest care to the newest, the order that inOrderOfWork expects.
  invoice('HE-0101', [61, 60, 55], 'CLOSED', [['CONSULTATION', 'Consultation', 1500, 'ACCEPTED']]);
  // The late one: decided 40 days ago, due 10 days ago, with 1000 paid and more still owed. A test
  // expects it to be the mutual's sole overdue invoice, so mind the ages when adding others.
  invoice('HE-0108', [48, 47, 40], 'PARTIALLY_PAID', [['LAB', 'Bilan sanguin', 4200, 'ACCEPTED']], {
    paid: 1000,
  });
  invoice('HE-0112', [25, 24, 20], 'PAID', [
    ['CONSULTATION', 'Consultation', 1500, 'ACCEPTED'],
    ['LAB', 'Goutte épaisse', 2000, 'ACCEPTED'],
  ]);
  invoice('HE-0115', [19, 18, 15], 'REJECTED', [['IMAGING', 'Radiographie du poignet', 3500, 'REFUSED']], {
    note: "L'imagerie n'est pas couverte.",
  });
  invoice('HE-0117', [14, 13, 9], 'AWAITING_PAYMENT', [
    ['CONSULTATION', 'Consultation', 1500, 'ACCEPTED'],
    ['PHARMACY', 'Antipaludique', 925, 'ACCEPTED'],
  ]);
  invoice('HE-0119', [12, 11, 8], 'CONTESTED', [
    ['CONSULTATION', 'Consultation de contrôle', 1200, 'ACCEPTED'],
    ['PHARMACY', 'Vitamines', 600, 'CONTESTED'],
  ]);
  invoice(
    'HE-0121',
    [10, 9, 7],
    'DOCUMENTS_REQUESTED',
    [['HOSPITALIZATION', 'Deux nuits en médecine interne', 12000]],
    { note: 'Le compte rendu de sortie' },
  );
  // One line is accepted and the other has no decision, so the review is halfway.
  invoice('HE-0124', [6, 5, 4], 'UNDER_REVIEW', [
    ['CONSULTATION', 'Consultation', 1500, 'ACCEPTED'],
    ['LAB', 'Glycémie', 800],
  ]);
  // Same care, same day and same price under two numbers, sent a day apart.
  const sentTwice: Care[] = [['EMERGENCY', 'Suture', 2750]];
  invoice('HE-0126', [4, 3], 'SUBMITTED', sentTwice);
  invoice('HE-0127', [4, 2], 'SUBMITTED', sentTwice);
  invoice('HE-0129', [1], 'DRAFT', [['CONSULTATION', 'Consultation', 1500]]);
}
