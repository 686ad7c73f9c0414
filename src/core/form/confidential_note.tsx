import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { usePickLocalized } from '../text/language';
import { InfoNote } from '../ui/facts/info_note';

/** Stands below every registration. */
export function ConfidentialNote() {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={<IcRoundVerifiedUser />} tone="blue">
      {pickLocalized(
        'Vos données sont protégées et restent confidentielles.',
        'Your data is protected and kept confidential.',
      )}
    </InfoNote>
  );
}
