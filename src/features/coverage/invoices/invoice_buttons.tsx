import { useMutation, useQueryClient } from '@tanstack/react-query';
import IcRoundPayments from '~icons/ic/round-payments';
import type { InvoiceDecision, InvoiceDetailRow } from '../../../../contract/coverage/invoices';
import { callAppRpc } from '../../../core/backend/backend';
import { promptText } from '../../../core/form/text_prompts';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { coverageResultLabel } from '../check/coverage_results';
import { stepsOf, useInvoiceAction } from './invoice_actions';
import styles from './invoice_detail_page.module.css';
import { readDraftLines } from './invoice_drafts';
import { explainInvoice, type InvoiceKey } from './invoices';
import { newInvoice } from './new_invoice';
import { isNotBilledTwice } from './same_care';

const paymentDialog = lazyForm(async () => (await import('./invoice_payment_dialog')).InvoicePaymentDialog);

interface InvoiceButtonsProps extends InvoiceKey {
  invoice: InvoiceDetailRow;
  isInsurer: boolean;
}

/** What either side can do with an invoice as it stands. */
export function InvoiceButtons({ invoice, isInsurer, ...key }: InvoiceButtonsProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const runInvoiceAction = useInvoiceAction(key, invoice);
  const steps = stepsOf(invoice, isInsurer);
  const named = { p_invoice: key.invoiceId, p_org: key.organisationId };
  const actions = {
    submit: async () => {
      if (await isNotBilledTwice(holders, key, invoice)) await callAppRpc('submit_provider_invoice', named);
    },
    finish: () => callAppRpc('decide_provider_invoice', { ...named, p_decision: 'FINALIZE' }),
    close: () => callAppRpc('close_provider_invoice', named),
  };
  const { mutate, isPending, variables } = useMutation({
    mutationFn: (name: keyof typeof actions) => runInvoiceAction(actions[name]),
    onError: (failure) => showMessageSnack(text(explainInvoice(failure))),
  });
  const edit = useMutation({
    mutationFn: async () => {
      const category = invoice.lines?.[0]?.service_category ?? 'CONSULTATION';
      const check = await callAppRpc('verify_beneficiary', {
        p_provider_org: key.organisationId,
        p_card: invoice.member_number ?? '',
        p_category: category,
        p_service_date: invoice.service_from,
        p_amount_minor: null,
      });
      const lines = await readDraftLines(key.invoiceId, invoice);
      return { check, draft: { id: key.invoiceId, invoice, lines } };
    },
    onSuccess({ check, ...opened }) {
      if (check?.member_id)
        void pushView(newInvoice({ ...opened, organisationId: key.organisationId, check }));
      else showMessageSnack(coverageResultLabel(pickLocalized, check?.result));
    },
    onError: (failure) => showMessageSnack(text(explainInvoice(failure))),
  });
  const buttonFor = (name: keyof typeof actions) => ({
    busy: isPending && variables === name,
    disabled: isPending && variables !== name,
    onPress: () => mutate(name),
  });
  const decide = (p_decision: Exclude<InvoiceDecision, 'FINALIZE'>, title: string, label: string) => () =>
    void promptText({
      keptAs: `invoice_${p_decision} ${key.invoiceId}`,
      title,
      about: `${invoice.invoice_number} • ${invoice.provider}`,
      label,
      required: true,
      explain: explainInvoice,
      send: (note) =>
        runInvoiceAction(() => callAppRpc('decide_provider_invoice', { ...named, p_decision, p_note: note })),
    });
  const promptInvoicePayment = () => void pushView(paymentDialog({ ...key, invoice }), 'dialog');
  if (!Object.values(steps).some(Boolean)) return null;
  return (
    <div className={styles.buttons}>
      {steps.submit && (
        <PrimaryButton label={pickLocalized('Transmettre', 'Submit')} {...buttonFor('submit')} />
      )}
      {steps.review && (
        <>
          <PrimaryButton
            label={pickLocalized('Valider le contrôle', 'Finish review')}
            {...buttonFor('finish')}
          />
          <OutlinedButton
            label={pickLocalized('Demander des pièces', 'Request documents')}
            disabled={isPending}
            onPress={decide(
              'DOCUMENTS_REQUESTED',
              pickLocalized('Documents demandés', 'Documents requested'),
              pickLocalized('Lesquels ?', 'Which ones?'),
            )}
          />
          <TextButton
            label={pickLocalized('Refuser', 'Reject')}
            disabled={isPending}
            onPress={decide(
              'REJECTED',
              pickLocalized('Refuser la facture', 'Reject invoice'),
              pickLocalized('Motif', 'Reason'),
            )}
          />
        </>
      )}
      {steps.pay && (
        <PrimaryButton
          label={pickLocalized('Enregistrer un paiement', 'Record payment')}
          icon={<IcRoundPayments />}
          onPress={promptInvoicePayment}
        />
      )}
      {steps.close && <OutlinedButton label={pickLocalized('Clôturer', 'Close')} {...buttonFor('close')} />}
      {steps.submit && invoice.status === 'DRAFT' && (
        <OutlinedButton
          label={pickLocalized('Modifier', 'Edit')}
          busy={edit.isPending}
          disabled={isPending}
          onPress={() => edit.mutate()}
        />
      )}
    </div>
  );
}
