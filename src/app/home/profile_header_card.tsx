import { useQuery } from '@tanstack/react-query';
import IcOutlinePending from '~icons/ic/outline-pending';
import IcRoundLocationOn from '~icons/ic/round-location-on';
import IcRoundPhone from '~icons/ic/round-phone';
import IcRoundVerified from '~icons/ic/round-verified';
import { accountKindLabel } from '../../core/account/account_kinds';
import { type HomeSummary, homeSummaryProvider } from '../../core/account/home_summary';
import { goTo } from '../../core/navigation/page_stack';
import { ageInYears } from '../../core/text/counted';
import { usePickLocalized } from '../../core/text/language';
import { nameInitials } from '../../core/text/names';
import { PersonAvatar } from '../../core/ui/facts/person_avatar';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import styles from './profile_header_card.module.css';
import { ProfileHeaderLine } from './profile_header_line';
import { ProfileHeaderPill } from './profile_header_pill';

/** The address in one line, from the street to the province. */
const summaryAddressLine = ({ addressLine, addressDetail, zoneLabel }: HomeSummary): string =>
  [addressLine, addressDetail, zoneLabel]
    .map((part) => part?.trim())
    .filter(Boolean)
    .join(' — ');

/** Who is signed in; leads to the profile. Of what couldn't be read only the kind of account is known. */
export function ProfileHeaderCard({ kind = 'PATIENT' }: { kind?: string }) {
  const pickLocalized = usePickLocalized();
  const read = useQuery(homeSummaryProvider);
  const summary = read.data;
  const address = summary && summaryAddressLine(summary);
  return (
    <KeptRoom of={read} name="profile" usualHeight={132}>
      <button type="button" className={styles.card} onClick={() => goTo('/profile')}>
        <PersonAvatar
          photoPath={summary?.photoPath}
          initials={summary ? nameInitials(summary.fullName) : ''}
          radius={40}
        />
        <span className={styles.texts}>
          <span className={styles.heading}>
            <span className={styles.name}>{summary?.fullName}</span>
            {summary && <VerificationMark isVerified={summary.verified} />}
          </span>
          <span className={styles.pills}>
            <ProfileHeaderPill text={accountKindLabel(pickLocalized, summary?.accountKind ?? kind)} />
            {summary?.age != null && <ProfileHeaderPill text={ageInYears(pickLocalized, summary.age)} />}
            {summary && <ProfileHeaderPill text={pickLocalized(...verification(summary.verified))} />}
          </span>
          {summary?.phone && <ProfileHeaderLine icon={<IcRoundPhone />} text={summary.phone} />}
          {address && <ProfileHeaderLine icon={<IcRoundLocationOn />} text={address} />}
        </span>
      </button>
    </KeptRoom>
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
