import { randomInt } from 'node:crypto';
import type { PayeeDossierStatus } from '../../contract/payments';
import { versionsOf } from '../dossier/documents/received_documents';
import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { dossierStatusOf, type Payee, payeeOf } from './payee_dossiers';
import type { PayeeDossier } from './tables';

const payees = (tables: Tables): Payee[] =>
  tables.profiles.all().flatMap(({ id }) => payeeOf(tables, id) ?? []);

const subjectsWhere = (matches: (dossier: PayeeDossier | undefined) => boolean) => (tables: Tables) =>
  payees(tables)
    .filter(({ id }) => matches(tables.payeeDossiers.get(id)))
    .map(({ userId, name }) => ({ id: userId, label: name }));

function mustBePayee({ tables }: World, userId: string): Payee {
  const payee = payeeOf(tables, userId);
  if (!payee) throw new Refusal('FORBIDDEN');
  return payee;
}

/** What follows on each state that isn't the payee's own to leave. */
const nextStatus: Partial<Record<PayeeDossierStatus, PayeeDossier['status']>> = {
  UNDER_REVIEW: 'VALIDATED',
  VALIDATED: 'TRANSMITTED',
  TRANSMITTED: 'EXTENSION_ACTIVE',
  SUSPENDED: 'EXTENSION_ACTIVE',
};

/** What the operator and Kelapo decide about those who are to be paid. */
export const payeeDecisions: Record<string, Decision> = {
  advance_payee_dossier: {
    title: 'Validate a payee’s dossier, send it to Kelapo, or open its payments',
    subjects: subjectsWhere((dossier) => dossier?.status !== 'EXTENSION_ACTIVE'),
    decide(userId, world) {
      const { payeeDossiers } = world.tables;
      const payee = mustBePayee(world, userId);
      const status = nextStatus[dossierStatusOf(world, payee)];
      if (!status) throw new Refusal('FIELDS_MISSING');
      const known = payeeDossiers.get(payee.id);
      const isOpen = status === 'EXTENSION_ACTIVE';
      const extension = known?.extension ?? (isOpen ? String(randomInt(10_000_000, 99_999_999)) : null);
      if (known) payeeDossiers.update(payee.id, { status, extension, refused: null });
      else payeeDossiers.insert({ id: payee.id, status, extension, refused: null });
    },
  },
  refuse_payee_document: {
    title: 'Refuse, as Kelapo, a document of a payee',
    subjects: subjectsWhere((dossier) => dossier?.status === 'TRANSMITTED'),
    fields: { reason: 'Reason' },
    decide(userId, world, { reason }) {
      const { id, wanted } = mustBePayee(world, userId);
      const document = wanted.flatMap(({ code }) => versionsOf(world.tables, id, code).at(-1) ?? []).at(0);
      if (!document) throw new Refusal('FIELDS_MISSING');
      const refused = { documentId: document.id, reason: reason || 'Photo illisible' };
      world.tables.payeeDossiers.update(id, { refused });
      world.notify(userId, { category: 'PAYOUT_PAID', titleKey: 'notifDocumentsRequested' });
    },
  },
  suspend_payee: {
    title: 'Suspend, as Kelapo, the payments to somebody',
    subjects: subjectsWhere((dossier) => dossier?.status === 'EXTENSION_ACTIVE'),
    decide: (userId, world) =>
      void world.tables.payeeDossiers.update(mustBePayee(world, userId).id, { status: 'SUSPENDED' }),
  },
};
