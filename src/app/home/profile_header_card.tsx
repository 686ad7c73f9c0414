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
import { Card } from '../../core/ui/lists/card';
import styles from './profile_header_card.module.css';
import { ProfileHeaderLine } from './profile_header_line';
import { ProfileHeaderPill } from './profile_header_pill';

/** The address in one line, from the street to the province. */
export const summaryAddressLine = ({ addressLine, addressDetail, zoneLabel }: HomeSummary): string =>
  [addressLine, addressDetail, zoneLabel]
    .map((part) => part?.trim())
    .filter(Boolean)
    .join(' — ');

/** Who is signed in, in one line; leads to the profile. */
export function ProfileHeaderCard() {
  const { data: summary } = useQuery(homeSummaryProvider);
  const pickLocalized = usePickLocalized();
  return (
    <button type="button" className={styles.card} onClick={() => goTo('/profile')}>
      <PersonAvatar
        photoPath={summary?.photoPath}
        initials={summary ? nameInitials(summary.fullName) : ''}
        radius={18}
      />
      <span className={styles.name}>{summary?.fullName ?? pickLocalized('Profil', 'Profile')}</span>
      {summary && <VerificationMark isVerified={summary.verified} />}
    </button>
  );
}

const verification = (isVerified: boolean): [french: string, english: string] =>
  isVerified ? ['Compte certifié', 'Verified account'] : ['Non certifié', 'Not verified'];

/** The same is said in words at the end of the page. */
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

/** What else is known of who is signed in. She knows it herself: it stands at the end of the page. */
export function ProfileFacts({ kind }: { kind: string }) {
  const pickLocalized = usePickLocalized();
  const { data: summary } = useQuery(homeSummaryProvider);
  const address = summary && summaryAddressLine(summary);
  return (
    <Card>
      <div className={styles.pills}>
        <ProfileHeaderPill text={accountKindLabel(pickLocalized, summary?.accountKind ?? kind)} />
        {summary?.age != null && <ProfileHeaderPill text={ageInYears(pickLocalized, summary.age)} />}
        {summary && <ProfileHeaderPill text={pickLocalized(...verification(summary.verified))} />}
      </div>
      {summary?.phone && <ProfileHeaderLine icon={<IcRoundPhone />} text={summary.phone} />}
      {address && <ProfileHeaderLine icon={<IcRoundLocationOn />} text={address} />}
    </Card>
  );
}
