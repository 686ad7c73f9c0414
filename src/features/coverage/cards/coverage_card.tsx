import type { CoverageCardRow } from '../../../../contract/coverage/my_coverage';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { QrCode } from '../../../core/ui/facts/qr_code';
import { enrolmentStageLabel } from '../coverage_words';
import styles from './coverage_card.module.css';

/** What a care provider looks at, and scans. */
export function CoverageCard({ card }: { card: CoverageCardRow }) {
  const pickLocalized = usePickLocalized();
  const { start_date, end_date, card_token } = card;
  const end = end_date ?? pickLocalized('sans fin fixée', 'open-ended');
  return (
    <div
      className={styles.card}
      data-active={card.status === 'ACTIVE' || undefined}
      style={toneStyle('teal')}
    >
      <div className={styles.texts}>
        <h2 className={styles.insurer}>{card.insurer}</h2>
        <p className={styles.beneficiary}>{card.beneficiary}</p>
        <LabelValueLine
          label={pickLocalized('N° bénéficiaire', 'Member no.')}
          value={card.member_number ?? '—'}
        />
        <LabelValueLine label={pickLocalized('Contrat', 'Contract')} value={card.policy_number ?? '—'} />
        <LabelValueLine
          label={pickLocalized('Statut', 'Status')}
          value={enrolmentStageLabel(pickLocalized, card.stage)}
        />
        <LabelValueLine
          label={pickLocalized('Validité', 'Validity')}
          value={`${start_date ?? '—'} → ${end}`}
        />
      </div>
      {card_token && (
        <QrCode
          text={card_token}
          label={pickLocalized('Code QR de la carte de couverture', 'QR code of the coverage card')}
          size={110}
        />
      )}
    </div>
  );
}
