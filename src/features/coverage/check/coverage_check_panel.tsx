import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import IcRoundQrCodeScanner from '~icons/ic/round-qr-code-scanner';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import type { CoverageCheckResult } from '../../../../contract/coverage/checks';
import { planCurrency, type ServiceCategory } from '../../../../contract/coverage/plans';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { textOf } from '../../../core/form/text_answer';
import { useAnswersOfVisit } from '../../../core/form/unsaved_answers';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOpen, pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { DecimalInputField } from '../../../core/ui/fields/decimal_input_field';
import { ScannedCodeField } from '../../../core/ui/fields/scanned_code_field';
import { SelectField } from '../../../core/ui/fields/select_field';
import { openQrScanner } from '../../../core/ui/pages/open_qr_scanner';
import { PageBody } from '../../../core/ui/pages/page_body';
import { SideBySide } from '../../../core/ui/pages/side_by_side';
import { isServiceCategory, serviceCategoryOptions } from '../coverage_words';
import { newInvoice } from '../invoices/new_invoice';
import { amountProblem, centsIn } from '../written_amounts';
import { CoverageResultCard } from './coverage_result_card';

interface Asked {
  card: string;
  category: ServiceCategory;
  amountMinor: number | null;
  /** Of care that was given before; today otherwise. */
  day: string | null;
}

interface Verdict {
  asked: Asked;
  number: number;
  check: CoverageCheckResult | null;
}

/** Where a care provider finds out whether a member's coverage pays. */
export const CoverageCheckPanel = ({ organisationId }: { organisationId: string }) => (
  <WithKeptAnswers of={`coverage_check ${organisationId}`}>
    {(answers) => <Panel organisationId={organisationId} {...answers} />}
  </WithKeptAnswers>
);

interface PanelProps extends KeptAnswers {
  organisationId: string;
}

function Panel({ organisationId, kept, keptAs }: PanelProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const form = useAnswersOfVisit(kept, keptAs);
  const typed = useStore(form.state, ({ values }) => values);
  const card = textOf(typed.card);
  const amount = textOf(typed.amount);
  const category = isServiceCategory(typed.category) ? typed.category : 'CONSULTATION';
  const [verdict, setVerdict] = useState<Verdict | null>(null);
  const [last, setLast] = useState(0);
  const [settled, setSettled] = useState<{ token: string } | null>(null);

  const { mutate, isPending } = useMutation({
    mutationFn: ({ asked }: { asked: Asked; number: number }) =>
      callAppRpc('verify_beneficiary', {
        p_provider_org: organisationId,
        p_card: asked.card,
        p_category: asked.category,
        p_service_date: asked.day ?? formatIsoDate(localNow()),
        p_amount_minor: asked.amountMinor,
      }),
    // The next patient's card may have been answered first.
    onSuccess: (check, { asked, number }) =>
      setVerdict((shown) => (shown && shown.number > number ? shown : { asked, number, check })),
    onError: showErrorSnack,
    onSettled: (_check, _failure, { asked }) => setSettled({ token: asked.card }),
  });
  const verifyBeneficiary = (code: string, day: string | null = null) => {
    const asked = { card: code.trim(), category, amountMinor: centsIn(amount), day };
    if (asked.card === '') return;
    setLast(last + 1);
    mutate({ asked, number: last + 1 });
  };
  const scanMemberCard = async () => {
    const read = await openQrScanner(
      pickLocalized('Scannez la carte du bénéficiaire', 'Scan the member card'),
    );
    if (read === undefined || !isPageOpen(page)) return;
    form.change({ card: read });
    verifyBeneficiary(read);
  };

  /** What was agreed on that day is still paid, although the agreement or the membership has ended since. */
  const verifyEarlierDay = async () => {
    const day = await pushView<string>(<ServiceDayDialog card={card} />, 'dialog');
    if (day) verifyBeneficiary(card, day);
  };

  const openNewInvoiceForMember = async (found: CoverageCheckResult, day: string | null) => {
    // Once it is written, nothing here asks for it a second time.
    if (await pushView<true>(newInvoice({ organisationId, check: found, serviceDay: day }))) setVerdict(null);
  };

  // The verdict on another card or care would pass for this one's.
  const isAboutThis = verdict?.asked.card === card.trim() && verdict.asked.category === category;
  const check = isAboutThis ? verdict.check : null;
  const problem = amount.trim() === '' ? null : amountProblem(amount);
  const VerifyButton = check ? TonalButton : PrimaryButton;
  return (
    <PageBody wide>
      <SideBySide
        beside={
          check && (
            <CoverageResultCard
              key={check.reference}
              check={check}
              hasEstimate={verdict?.asked.amountMinor === centsIn(amount)}
              day={verdict?.asked.day ?? null}
              onInvoice={() => void openNewInvoiceForMember(check, verdict?.asked.day ?? null)}
              onEarlierDay={() => void verifyEarlierDay()}
            />
          )
        }
      >
        <ScannedCodeField
          label={pickLocalized('Carte (QR) ou n° de bénéficiaire', 'Card (QR) or member number')}
          value={card}
          onChange={(code) => form.change({ card: code })}
          onEnter={(code) => verifyBeneficiary(code)}
          settled={settled}
          trailing={
            <IconButton
              label={pickLocalized('Scanner le code QR', 'Scan QR code')}
              icon={<IcRoundQrCodeScanner />}
              onPress={() => void scanMemberCard()}
            />
          }
        />
        <SelectField
          label={pickLocalized('Soin envisagé', 'Planned service')}
          options={Object.entries(serviceCategoryOptions).map(([value, label]) => ({
            value,
            label: text(label),
          }))}
          value={category}
          onChange={(chosen) => form.change({ category: chosen })}
        />
        <DecimalInputField
          label={pickLocalized('Montant estimé (facultatif)', 'Estimated amount (optional)')}
          suffix={check?.currency ?? planCurrency}
          value={amount}
          onChange={(written) => form.change({ amount: written })}
          error={problem && text(problem)}
        />
        <VerifyButton
          label={pickLocalized('Vérifier la couverture', 'Verify coverage')}
          icon={<IcRoundVerifiedUser />}
          busy={isPending}
          onPress={() => verifyBeneficiary(card)}
        />
      </SideBySide>
    </PageBody>
  );
}

const dayQuestions = [
  {
    kind: 'date',
    name: 'day',
    label: ['Date du soin', 'Service date'],
    required: true,
    range: (today: Date) => ({
      first: formatIsoDate(new Date(today.getFullYear() - 1, today.getMonth(), today.getDate())),
      last: formatIsoDate(today),
    }),
  },
] as const satisfies Questions;

const ServiceDayDialog = ({ card }: { card: string }) => {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="service_day"
      about={card}
      title={pickLocalized('Soin déjà donné', 'Care given before')}
      saveLabel={pickLocalized('Vérifier', 'Verify')}
      questions={dayQuestions}
      save={async ({ day }) => day}
    />
  );
};
