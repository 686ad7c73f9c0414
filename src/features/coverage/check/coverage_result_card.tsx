import { useEffect, useRef } from 'react';
import IcOutlineReceiptLong from '~icons/ic/outline-receipt-long';
import type { CoverageCheckResult } from '../../../../contract/coverage/checks';
import { roundMinor } from '../../../../contract/money';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { toneStyle } from '../../../core/text/tone';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import styles from './coverage_result_card.module.css';
import { coverageResultLabel, coverageResultTone } from './coverage_results';

interface CoverageResultCardProps {
  check: CoverageCheckResult;
  /** The amount that was typed is still the one of the estimate. */
  hasEstimate: boolean;
  /** For care that was given before. */
  day: string | null;
  onInvoice: () => void;
  onEarlierDay: () => void;
}

/** The verdict on a member's coverage, with what is known of it. */
export function CoverageResultCard({
  check,
  hasEstimate,
  day,
  onInvoice,
  onEarlierDay,
}: CoverageResultCardProps) {
  const pickLocalized = usePickLocalized();
  const card = useRef<HTMLElement>(null);
  // On a small phone it would lie below the edge.
  useEffect(() => {
    card.current?.scrollIntoView({ block: 'nearest' });
  }, []);
  const { result, estimate, currency } = check;
  const covered = hasEstimate ? (estimate?.covered_amount_minor ?? null) : null;
  const billed = (covered ?? 0) + (estimate?.patient_share_minor ?? 0);
  // Otherwise the amounts contradict the share below them.
  const isCapped = covered != null && covered < roundMinor((billed * (check.coverage_percent ?? 0)) / 100);
  const facts: [label: string, value: string | null][] = [
    [pickLocalized('Référence', 'Reference'), check.reference],
    [pickLocalized('Date du soin', 'Service date'), day],
    [
      pickLocalized('Bénéficiaire', 'Member'),
      check.beneficiary && `${check.beneficiary} (${check.birth_year ?? '—'})`,
    ],
    [
      pickLocalized('Organisme', 'Insurer'),
      check.insurer && [check.insurer, check.policy_number].filter(Boolean).join(' • '),
    ],
    [
      pickLocalized('Validité', 'Validity'),
      check.valid_from && `${check.valid_from} → ${check.valid_until ?? '—'}`,
    ],
    [
      pickLocalized('Prise en charge', 'Coverage'),
      check.coverage_percent == null ? null : `${check.coverage_percent} %`,
    ],
    ['Exclusion', check.exclusion_note],
    [
      pickLocalized('Estimation', 'Estimate'),
      covered == null
        ? null
        : [
            `${pickLocalized('organisme', 'insurer')} ${formatMinorFixed(covered, currency)}`,
            `patient ${formatMinorFixed(estimate?.patient_share_minor, currency)}`,
          ].join(' • '),
    ],
    [
      pickLocalized('Plafond', 'Ceiling'),
      isCapped
        ? pickLocalized(
            "atteint : l'organisme paie moins que cette part",
            'reached: the insurer pays less than this share',
          )
        : null,
    ],
  ];
  const canBill = check.member_id != null && result !== 'NOT_ACTIVE' && result !== 'PROVIDER_NOT_IN_NETWORK';
  // Nobody is led to bill what the insurer won't pay.
  const InvoiceButton = result === 'ACTIVE_ELIGIBLE' ? PrimaryButton : OutlinedButton;
  return (
    <section ref={card} className={styles.card} style={toneStyle(coverageResultTone(result))} role="status">
      <h2 className={styles.title}>{coverageResultLabel(pickLocalized, result)}</h2>
      <div>
        {facts.map(([label, value]) => value && <LabelValueLine key={label} label={label} value={value} />)}
      </div>
      <p className={styles.warning}>
        {pickLocalized(
          'Une couverture active ne garantit pas la prise en charge de tous les soins. Les urgences ne doivent jamais attendre cette vérification.',
          'Active coverage does not mean every service is covered. Emergencies must never wait for this check.',
        )}
      </p>
      {canBill && (
        <InvoiceButton
          label={pickLocalized('Préparer la facture', 'Prepare the invoice')}
          icon={<IcOutlineReceiptLong />}
          onPress={onInvoice}
        />
      )}
      {check.member_id != null && !canBill && (
        <TextButton
          label={pickLocalized(
            'Soin déjà donné : vérifier à sa date',
            'Care given before: verify on its date',
          )}
          onPress={onEarlierDay}
        />
      )}
      {check.member_id == null && (
        <p>
          {pickLocalized(
            "Comparez le numéro avec la carte, ou scannez son QR. Sinon, appelez l'organisme.",
            'Compare the number with the card, or scan its QR code. Otherwise call the insurer.',
          )}
        </p>
      )}
    </section>
  );
}
