import IcRoundGppMaybe from '~icons/ic/round-gpp-maybe';
import IcRoundVerified from '~icons/ic/round-verified';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';

/** Whether a text is still the one that was sealed or signed. */
export function SealStatusCard({ isIntact, intactText }: { isIntact: boolean; intactText: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={isIntact ? <IcRoundVerified /> : <IcRoundGppMaybe />} tone={isIntact ? 'green' : 'red'}>
      {isIntact
        ? intactText
        : pickLocalized(
            "Attention : l'empreinte ne correspond pas. Signalez-le à Tuvela.",
            'Warning: the fingerprint does not match. Please report it to Tuvela.',
          )}
    </InfoNote>
  );
}
