import { useQuery, useQueryClient } from '@tanstack/react-query';
import type {
  AgreementCandidateRow,
  AgreementProposal,
  AgreementRow,
} from '../../../../contract/coverage/agreements';
import { planCurrency } from '../../../../contract/coverage/plans';
import { callAppRpc } from '../../../core/backend/backend';
import { isSameAnswer } from '../../../core/backend/same_content';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { formatIsoDate } from '../../../core/text/dates';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { SelectField } from '../../../core/ui/fields/select_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { countQuestion, termsQuestion } from '../written_amounts';
import { agreementCandidatesProvider, agreementsProvider, explainAgreement } from './agreements';
import { parseServices, parseTariffText, tariffProblem } from './tariff_text';

const questions = [
  // Whoever proposes; her choice of another party depends on it.
  { kind: 'own', name: 'organisation', read: textOf, view: null },
  {
    kind: 'own',
    name: 'other_party',
    read: (value: unknown) => textOf(value) || null,
    view: <OtherPartyField />,
  },
  {
    kind: 'text',
    name: 'services',
    label: ['Services concernés (séparés par ;)', 'Services (separated by ;)'],
  },
  {
    kind: 'text',
    name: 'tariffs',
    label: ['Tarifs : code=libellé=prix ; …', 'Tariffs: code=label=price ; …'],
    hint: [`Prix en ${planCurrency}`, `Prices in ${planCurrency}`],
    lines: 3,
    check: tariffProblem,
  },
  termsQuestion('preauthorization_rules', ['Règles de préautorisation', 'Prior authorisation rules']),
  termsQuestion('billing_terms', ['Modalités de facturation', 'Billing terms']),
  {
    kind: 'row',
    items: [
      countQuestion('decimal', 'invoice_deadline_days', ['Délai de facture (j)', 'Invoice deadline (d)']),
      countQuestion('decimal', 'payment_terms_days', ['Délai de paiement (j)', 'Payment terms (d)']),
    ],
  },
  termsQuestion('dispute_procedure', ['Procédure de contestation', 'Dispute procedure']),
  termsQuestion('renewal_terms', ['Renouvellement et résiliation', 'Renewal and termination']),
  {
    kind: 'date',
    name: 'ends_on',
    label: ['Date de fin (facultative)', 'End date (optional)'],
    range: (today: Date) => ({
      first: formatIsoDate(today),
      last: formatIsoDate(new Date(today.getFullYear() + 50, 11, 31)),
    }),
  },
  {
    kind: 'note',
    text: [
      "En proposant, vous signez pour votre structure. L'accord devient actif quand l'autre partie signe.",
      'By proposing, you sign for your organisation. It becomes active when the other party signs.',
    ],
  },
] as const satisfies Questions;

/** The first one is chosen as long as nobody has chosen another; what stands in the field is what is sent. */
const partyIn = (rows: readonly AgreementCandidateRow[], chosen: unknown) =>
  rows.find(({ id }) => id === chosen) ?? rows[0];

/** Whom the dialog offers, which the table can't know. */
function OtherPartyField() {
  const pickLocalized = usePickLocalized();
  const { value: organisationId } = useFormField('organisation');
  const { value, change } = useFormField('other_party');
  const candidates = useQuery(agreementCandidatesProvider(textOf(organisationId)));
  return (
    <AsyncContent
      of={candidates}
      isEmpty={(rows) => rows.length === 0}
      empty={pickLocalized('Aucune autre partie possible.', 'No other party available.')}
    >
      {(rows) => (
        <SelectField
          label={pickLocalized('Autre partie', 'Other party')}
          required
          options={rows.map(({ id, name, type }) => ({ value: id, label: `${name} (${type})` }))}
          value={partyIn(rows, value)?.id ?? null}
          onChange={change}
        />
      )}
    </AsyncContent>
  );
}

/** What the other party gets to read of an agreement has no field for these two; so they stand among the terms as well. */
function termsToRead(
  pick: PickLocalized,
  { billing, deadlineDays, renewal }: { billing: string; deadlineDays: number | null; renewal: string },
): string {
  const deadline = String(deadlineDays);
  return [
    billing,
    deadlineDays != null && pick(`Délai de facture : ${deadline} j`, `Invoice deadline: ${deadline} d`),
    renewal && pick(`Renouvellement et résiliation : ${renewal}`, `Renewal and termination: ${renewal}`),
  ]
    .filter(Boolean)
    .join(' • ');
}

const daysOf = (typed: number | null): number | null => typed && Math.round(typed);

interface Sent {
  other: string;
  p: AgreementProposal;
}

/** Proposes an agreement to another organisation; it is signed thereby. */
export function AgreementProposalDialog({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { data: others } = useQuery(agreementCandidatesProvider(organisationId));
  return (
    <FormDialog
      stays
      name="agreement_proposal"
      about={organisationId}
      title={pickLocalized('Proposer un accord', 'Propose an agreement')}
      saveLabel={pickLocalized('Signer et proposer', 'Sign and propose')}
      questions={questions}
      start={{ organisation: organisationId, invoice_deadline_days: 30, payment_terms_days: 30 }}
      explain={explainAgreement}
      isReady={() => others !== undefined && others.length > 0}
      save={async ({ organisation, other_party, ...answers }, sending) => {
        const other = partyIn(others ?? [], other_party);
        const name = other?.name;
        const isSame = (row: AgreementRow, { p }: Sent) =>
          (row.insurer === name || row.provider === name) &&
          isSameAnswer([row.services, row.tariffs, row.ends_on ?? ''], [p.services, p.tariffs, p.ends_on]);
        await sending.createOnce(
          {
            list: agreementsProvider(organisationId),
            rowsOf: (rows) => rows,
            isSame,
            create: ({ other, p }: Sent) =>
              callAppRpc('propose_agreement', { p_from_org: organisationId, p_other_org: other, p }),
          },
          {
            other: other?.id ?? '',
            p: {
              services: parseServices(answers.services),
              tariffs: parseTariffText(answers.tariffs),
              preauthorization_rules: answers.preauthorization_rules,
              billing_terms: termsToRead(pickLocalized, {
                billing: answers.billing_terms,
                deadlineDays: daysOf(answers.invoice_deadline_days),
                renewal: answers.renewal_terms,
              }),
              invoice_deadline_days: daysOf(answers.invoice_deadline_days),
              payment_terms_days: daysOf(answers.payment_terms_days),
              dispute_procedure: answers.dispute_procedure,
              renewal_terms: answers.renewal_terms,
              ends_on: answers.ends_on ?? '',
            },
          },
        );
        void holders.invalidateQueries(agreementsProvider(organisationId));
      }}
    />
  );
}
