import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import { useOnboardingState } from '../../core/account/onboarding';
import { usePickLocalized } from '../../core/text/language';
import { InfoNote } from '../../core/ui/facts/info_note';

/** Explains the gaps of a home page that was opened without a network. */
export function OfflineNote() {
  const pickLocalized = usePickLocalized();
  if (!useOnboardingState()?.isKept) return null;
  return (
    <InfoNote icon={<IcRoundCloudOff />} tone="orange">
      {pickLocalized(
        "La connexion est lente ou coupée. Vous voyez ce que ce téléphone a gardé ; le reste s'affiche dès que possible.",
        'The connection is slow or gone. You see what this phone has kept; the rest appears as soon as it can.',
      )}
    </InfoNote>
  );
}
