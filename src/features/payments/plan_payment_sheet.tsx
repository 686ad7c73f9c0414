import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import type { SubscriptionPlan } from '../../../contract/payments';
import { readAnswers } from '../../core/form/answers';
import { FormMapProvider } from '../../core/form/form_field';
import type { Questions } from '../../core/form/form_item';
import { FormItems } from '../../core/form/form_items';
import { type KeptAnswers, WithKeptAnswers } from '../../core/form/kept_answers';
import { useAnswersOfVisit } from '../../core/form/unsaved_answers';
import { usePage } from '../../core/navigation/page_context';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { InfoNote } from '../../core/ui/facts/info_note';
import { Form } from '../../core/ui/fields/form';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { type BegunPayment, begunPaymentProvider, type PaidFor } from './begun_payment';
import styles from './plan_payment_sheet.module.css';
import { usePlanPayment } from './use_plan_payment';

interface PlanPaymentSheetProps {
  plan: SubscriptionPlan;
  /** The follow by a private doctor that is paid; none for one's own subscription. */
  privateRelationshipId?: string;
}

/** Pays a plan, by mobile money or through an agent. Whoever opens it reads afterwards what has come of it. */
export function PlanPaymentSheet({ plan, privateRelationshipId }: PlanPaymentSheetProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const paidFor = { planCode: plan.code, privateRelationshipId: privateRelationshipId ?? null };
  const earlier = useQuery(begunPaymentProvider(paidFor));
  const amount = format.minorAmount(plan.price_minor, plan.currency);
  return (
    <DialogFrame title={`${pickLocalized(plan.name_fr, plan.name_en)} · ${amount}`}>
      <AsyncContent of={earlier}>
        {(payment) => <PlanPayment {...{ paidFor, amount }} earlier={payment} />}
      </AsyncContent>
    </DialogFrame>
  );
}

interface PlanPaymentProps {
  paidFor: PaidFor;
  amount: string;
  earlier: BegunPayment | null;
}

function PlanPayment({ paidFor, amount, earlier }: PlanPaymentProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const payment = usePlanPayment(paidFor, earlier);
  const { code, isAsked, isOver, message, advice, checkPayment } = payment;
  const [wantsOther, setWantsOther] = useState(false);

  // On a small phone what came of it, and what to do next, would lie below the edge.
  const result = useRef<HTMLDivElement>(null);
  const said = message?.text;
  useEffect(() => {
    if (said) result.current?.scrollIntoView({ block: 'nearest' });
  }, [said]);

  const mobileMoney = (
    <WithKeptAnswers of="mobile_money">
      {(answers) => <MobileMoney {...payment} {...answers} />}
    </WithKeptAnswers>
  );
  return (
    <>
      {!isOver && code != null && <AgentCode {...{ code, amount, isAsked }} />}
      {!isOver && code == null && (
        <>
          {mobileMoney}
          <ThroughAgent {...payment} />
        </>
      )}
      <div ref={result} className={styles.result}>
        {message?.isError && <ErrorBanner message={text(message.text)} />}
        {advice && <p>{text(advice)}</p>}
        <div role="status">
          {message && !message.isError && (
            <InfoNote icon={isOver ? <IcRoundCheckCircle /> : <IcOutlineInfo />} tone="teal">
              {text(message.text)}
            </InfoNote>
          )}
        </div>
        {isOver && <PrimaryButton label={pickLocalized('Fermer', 'Close')} onPress={() => page.close()} />}
        {!isOver && checkPayment && (
          <PrimaryButton
            label={pickLocalized('Vérifier le paiement', 'Check payment')}
            onPress={checkPayment}
            {...payment.stateOf('check')}
          />
        )}
      </div>
      {!isOver && code != null && !wantsOther && (
        <OutlinedButton
          label={pickLocalized('Payer autrement', 'Pay another way')}
          onPress={() => setWantsOther(true)}
        />
      )}
      {!isOver && code != null && wantsOther && mobileMoney}
    </>
  );
}

const questions = [
  {
    kind: 'phone',
    name: 'phone',
    label: ['Numéro mobile money', 'Mobile money number'],
    note: [
      'Numéro mobile money, sans le 0 : ex. 81\u00a0234\u00a05678',
      'Mobile money number, without the 0: e.g. 81\u00a0234\u00a05678',
    ],
  },
] as const satisfies Questions;

type Payment = ReturnType<typeof usePlanPayment>;

function MobileMoney({ kept, keptAs, code, payByMobileMoney, stateOf }: Payment & KeptAnswers) {
  const pickLocalized = usePickLocalized();
  const form = useAnswersOfVisit(kept, keptAs);
  return (
    <Form onSubmit={() => payByMobileMoney(readAnswers(questions, form.values()).phone)}>
      <h3 className={styles.heading}>Mobile money</h3>
      {code != null && (
        <InfoNote icon={<IcOutlineInfo />} tone="orange">
          {pickLocalized(
            "Avez-vous déjà donné l'argent à un agent ? Alors ne payez pas ici. Et si vous payez ici, ne montrez plus le code.",
            "Have you given the money to an agent already? Then don't pay here. And if you pay here, don't show the code any more.",
          )}
        </InfoNote>
      )}
      <FormMapProvider form={form}>
        <FormItems items={questions} />
      </FormMapProvider>
      <PrimaryButton
        type="submit"
        label={pickLocalized('Payer par mobile money', 'Pay by mobile money')}
        {...stateOf('pay')}
      />
    </Form>
  );
}

function ThroughAgent({ isAsked, getAgentPaymentCode, stateOf }: Payment) {
  const pickLocalized = usePickLocalized();
  return (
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
      {isAsked && <NotTwice />}
      <OutlinedButton
        label={pickLocalized('Obtenir un code de paiement', 'Get a payment code')}
        onPress={getAgentPaymentCode}
        {...stateOf('code')}
      />
    </section>
  );
}

/** Whoever approves it on her phone and gives the money to an agent has paid two months. */
function NotTwice() {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={<IcOutlineInfo />} tone="orange">
      {pickLocalized(
        "Votre téléphone montre peut-être une demande de paiement. Payez là ou auprès d'un agent, pas les deux.",
        'Your phone may be showing a payment request. Pay there or through an agent, not both.',
      )}
    </InfoNote>
  );
}

interface AgentCodeProps {
  code: string;
  amount: string;
  isAsked: boolean;
}

function AgentCode({ code, amount, isAsked }: AgentCodeProps) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <p>{pickLocalized('Votre code de paiement :', 'Your payment code:')}</p>
      <p className={styles.code}>{code}</p>
      <p className={styles.instructions}>
        {pickLocalized(
          `Présentez ce code à un agent Tuvela et payez exactement ${amount}. Votre abonnement sera activé après vérification ; un reçu vous sera remis dans l'application.`,
          `Show this code to a Tuvela agent and pay exactly ${amount}. Your subscription will be activated after checking; a receipt will be available in the app.`,
        )}
      </p>
      {isAsked && <NotTwice />}
    </>
  );
}
