import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcOutlineBadge from '~icons/ic/outline-badge';
import { identityStatusColor, identityStatusLabel } from '../../core/account/identity_status';
import { useOnboardingState } from '../../core/account/onboarding';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { labelled } from '../../core/text/wording';
import { rememberSeenStatus, seenStatusProvider } from '../../features/access/identity/seen_status';
import { personalSpaceModeProvider } from './personal_space';
import { PromptCard } from './prompt_card';

/** Tells that the check of her identity stands elsewhere than when she last looked. */
export function IdentityNewsCard() {
  const pickLocalized = usePickLocalized();
  const onboarding = useOnboardingState();
  const { data: seen } = useQuery(seenStatusProvider);
  const isPersonal = personalSpaceModeProvider((mode) => mode.isPersonal);
  const status = onboarding?.isKept ? undefined : onboarding?.identityStatus;
  useEffect(() => {
    if (status && seen === null) void rememberSeenStatus(status);
  }, [status, seen]);
  // Her own space shows an identity that isn't verified anyway.
  if (!status || !seen || seen === status || (isPersonal && status !== 'verified')) return null;
  return (
    <PromptCard
      icon={<IcOutlineBadge />}
      tone={identityStatusColor(status)}
      title={labelled(
        pickLocalized,
        ['Mon identité', 'My identity'],
        identityStatusLabel(pickLocalized, status),
      )}
      subtitle={pickLocalized('Voyez ce que cela change pour vous.', 'See what this changes for you.')}
      onPress={() => push('/identity')}
    />
  );
}
