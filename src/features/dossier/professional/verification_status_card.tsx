import IcRoundAssignment from '~icons/ic/round-assignment';
import IcRoundVerified from '~icons/ic/round-verified';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { wordingText } from '../../../core/text/wording';
import { verificationStatusColor, verificationStatusLabel } from '../vocabulary/verification_status';
import { verificationNextStep } from './verification_next_step';
import styles from './verification_status_card.module.css';

interface VerificationStatusCardProps {
  status: string | null;
  /** Why the application was refused or must be corrected. */
  reason?: string | null;
}

/** Stands at the top of an application and says where it is. */
export function VerificationStatusCard({ status, reason }: VerificationStatusCardProps) {
  const pickLocalized = usePickLocalized();
  const next = verificationNextStep(status);
  return (
    <div className={styles.card} style={toneStyle(verificationStatusColor(status))}>
      <p className={styles.status}>
        {status === 'VERIFIED' ? (
          <IcRoundVerified aria-hidden="true" />
        ) : (
          <IcRoundAssignment aria-hidden="true" />
        )}
        {verificationStatusLabel(pickLocalized, status)}
      </p>
      {reason && <p className={styles.reason}>{reason}</p>}
      {next && <p>{wordingText(pickLocalized, next)}</p>}
    </div>
  );
}
