import IcOutlinePending from '~icons/ic/outline-pending';
import IcRoundLocationOn from '~icons/ic/round-location-on';
import IcRoundPhone from '~icons/ic/round-phone';
import IcRoundVerified from '~icons/ic/round-verified';
import { accountKindLabel } from '../../core/account/account_kinds';
import type { HomeSummary } from '../../core/account/home_summary';
import { goTo } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { nameInitials } from '../../core/text/names';
import { PersonAvatar } from '../../core/ui/person_avatar';
import { ProfileHeaderLine } from '../../core/ui/profile_header_line';
import { ProfileHeaderPill } from '../../core/ui/profile_header_pill';
import styles from './profile_header_card.module.css';

/** The address in one line, from the street to the province. */
export const summaryAddressLine = ({ addressLine, addressDetail, zoneLabel }: HomeSummary): string =>
  [addressLine, addressDetail, zoneLabel]
    .map((part) => part?.trim())
    .filter(Boolean)
    .join(' — ');

interface ProfileHeaderCardProps {
  /** Null until it is known, and when it can't be read. */
  summary: HomeSummary | null;
  /** Known before the summary is. */
  kind: string;
  isLoading: boolean;
}

/** Who is signed in; leads to the profile. */
export function ProfileHeaderCard({ summary, kind, isLoading }: ProfileHeaderCardProps) {
  const pickLocalized = usePickLocalized();
  const address = summary && summaryAddressLine(summary);
  return (
    <button type="button" className={styles.card} onClick={() => goTo('/profile')}>
      <PersonAvatar
        photoPath={summary?.photoPath}
        initials={summary ? nameInitials(summary.fullName) : ''}
        radius={40}
      />
      <span className={styles.texts}>
        <span className={styles.heading}>
          <span className={isLoading ? styles.comingName : styles.name}>{summary?.fullName}</span>
          {summary && <VerificationMark isVerified={summary.verified} />}
        </span>
        <span className={styles.pills}>
          <ProfileHeaderPill text={accountKindLabel(pickLocalized, summary?.accountKind ?? kind)} />
          {summary?.age != null && (
            <ProfileHeaderPill text={pickLocalized(`${summary.age} ans`, `${summary.age} years`)} />
          )}
          {summary && <ProfileHeaderPill text={pickLocalized(...verification(summary.verified))} />}
        </span>
        {summary?.phone && <ProfileHeaderLine icon={<IcRoundPhone />} text={summary.phone} />}
        {address && <ProfileHeaderLine icon={<IcRoundLocationOn />} text={address} />}
      </span>
    </button>
  );
}

const verification = (isVerified: boolean): [french: string, english: string] =>
  isVerified ? ['Compte certifié', 'Verified account'] : ['Non certifié', 'Not verified'];

/** The same is said in words below. */
function VerificationMark({ isVerified }: { isVerified: boolean }) {
  const pickLocalized = usePickLocalized();
  return (
    <span
      className={isVerified ? styles.verified : styles.pending}
      title={pickLocalized(...verification(isVerified))}
      aria-hidden="true"
    >
      {isVerified ? <IcRoundVerified /> : <IcOutlinePending />}
    </span>
  );
}
