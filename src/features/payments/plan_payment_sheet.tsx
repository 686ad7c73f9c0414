import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import type { SubscriptionPlanRow } from '../../../contract/payments';
import { usePage } from '../../core/navigation/page_context';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { useWording, type Wording } from '../../core/text/wording';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { InfoNote } from '../../core/ui/facts/info_note';
import { Form } from '../../core/ui/fields/form';
import { PhoneField } from '../../core/ui/fields/phone_field';
import { useWork } from '../../core/ui/pages/use_work';
import {
  createSubscriptionCheckout,
  explainPaymentFailure,
  initiateMobileMoneyPayment,
  paymentOutcome,
  readPaymentStatus,
  requestManualPayment,
} from './plan_payment';
import styles from './plan_payment_sheet.module.css';
import { subscriptionStateProvider } from './subscription_state';

interface PlanPaymentSheetProps {
  plan: SubscriptionPlanRow;
  /** The follow by a private doctor that is paid; none for one's own subscription. */
  privateRelationshipId?: string;
}

type Step = 'pay' | 'code' | 'check';

/** Pays a plan, by mobile money or through an agent: one payment, whatever is tried until the sheet closes. */
export function PlanPaymentSheet({ plan, privateRelationshipId }: PlanPaymentSheetProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const holders = useQueryClient();
  const [idempotencyKey] = useState(() => `app-${crypto.randomUUID()}`);
  const [phone, setPhone] = useState('');
  const [paymentId, setPaymentId] = useState<string | null>(null);
  const [code, setCode] = useState<string | null>(null);
  const [status, setStatus] = useState<string | null>(null);
  const [notice, setNotice] = useState<Wording | null>(null);
  const [step, setStep] = useState<Step>('pay');
  const { isBusy, failure, run } = useWork();
  const amount = format.minorAmount(plan.price_minor, plan.currency);
  const outcome = status === null ? null : paymentOutcome(status);

  async function ensureCheckout(): Promise<string> {
    if (paymentId !== null) return paymentId;
    // A facility's payment must not go out without the facility.
    const state = privateRelationshipId ? null : await holders.ensureQueryData(subscriptionStateProvider);
    const id = await createSubscriptionCheckout({
      planCode: plan.code,
      idempotencyKey,
      orgId: state?.orgId ?? null,
      privateRelationshipId: privateRelationshipId ?? null,
    });
    setPaymentId(id);
    return id;
  }

  async function checkPayment(id: string): Promise<boolean> {
    const latest = await readPaymentStatus(id);
    setStatus(latest);
    return paymentOutcome(latest).isOver;
  }

  const runSheetAction = (next: Step, action: () => Promise<void>) => {
    if (isBusy) return;
    setStep(next);
    setNotice(null);
    setStatus(null);
    void run(action);
  };

  /** Whoever has approved a request by now isn't asked for the money again. */
  const pursue = (next: Step, action: (id: string) => Promise<void>) =>
    runSheetAction(next, async () => {
      if (paymentId !== null && (await checkPayment(paymentId))) return;
      const id = await ensureCheckout();
      await action(id);
      setStatus(null);
    });

  const payByMobileMoney = () =>
    pursue('pay', async (id) => {
      await initiateMobileMoneyPayment(id, phone);
      setNotice([
        'Demande envoyée : validez le paiement sur votre téléphone, puis touchez « Vérifier le paiement ».',
        'Request sent: approve the payment on your phone, then tap “Check payment”.',
      ]);
    });

  const getAgentPaymentCode = () => pursue('code', async (id) => setCode(await requestManualPayment(id)));

  const buttonState = (own: Step) => ({ busy: isBusy && step === own, disabled: isBusy && step !== own });
  const message = outcome?.message ?? notice;
  return (
    <DialogFrame title={`${pickLocalized(plan.name_fr, plan.name_en)} · ${amount}`}>
      {!outcome?.isOver && code === null && (
        <>
          <Form onSubmit={payByMobileMoney}>
            <h3 className={styles.heading}>Mobile money</h3>
            <PhoneField
              label={pickLocalized('Numéro mobile money', 'Mobile money number')}
              note={pickLocalized(
                'Numéro mobile money, sans le 0 : ex. 81\u00a0234\u00a05678',
                'Mobile money number, without the 0: e.g. 81\u00a0234\u00a05678',
              )}
              value={phone}
              onChange={setPhone}
            />
            <PrimaryButton
              type="submit"
              label={pickLocalized('Payer par mobile money', 'Pay by mobile money')}
              {...buttonState('pay')}
            />
          </Form>
          <section className={styles.agent}>
            <h3 className={styles.heading}>
              {pickLocalized("Auprès d'un agent Tuvela", 'Through a Tuvela agent')}
            </h3>
            <p className={styles.note}>
              {pickLocalized(
                "Vous recevez un code à présenter à un agent. Le paiement n'est confirmé qu'après la vérification par un second agent.",
                'You get a code to show an agent. The payment is only confirmed after a second agent has checked it.',
              )}
            </p>
            <OutlinedButton
              label={pickLocalized('Obtenir un code de paiement', 'Get a payment code')}
              onPress={getAgentPaymentCode}
              {...buttonState('code')}
            />
          </section>
        </>
      )}
      {!outcome?.isOver && code !== null && (
        <>
          <p>{pickLocalized('Votre code de paiement :', 'Your payment code:')}</p>
          <p className={styles.code}>{code}</p>
          <p className={styles.instructions}>
            {pickLocalized(
              `Présentez ce code à un agent Tuvela et payez exactement ${amount}. Votre abonnement sera activé après vérification ; un reçu vous sera remis dans l'application.`,
              `Show this code to a Tuvela agent and pay exactly ${amount}. Your subscription will be activated after checking; a receipt will be available in the app.`,
            )}
          </p>
        </>
      )}
      {failure !== null && <ErrorBanner message={text(explainPaymentFailure(failure))} />}
      {message && outcome?.isError && <ErrorBanner message={text(message)} />}
      <div role="status">
        {message && !outcome?.isError && (
          <InfoNote icon={outcome?.isOver ? <IcRoundCheckCircle /> : <IcOutlineInfo />} tone="teal">
            {text(message)}
          </InfoNote>
        )}
      </div>
      {outcome?.isOver && (
        <PrimaryButton label={pickLocalized('Fermer', 'Close')} onPress={() => page.close()} />
      )}
      {paymentId !== null && !outcome?.isOver && (
        <PrimaryButton
          label={pickLocalized('Vérifier le paiement', 'Check payment')}
          onPress={() => runSheetAction('check', async () => void (await checkPayment(paymentId)))}
          {...buttonState('check')}
        />
      )}
    </DialogFrame>
  );
}
