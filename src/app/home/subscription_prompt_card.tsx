import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundWorkspacePremium from '~icons/ic/round-workspace-premium';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import {
  type SubscriptionState,
  subscriptionStateProvider,
} from '../../features/payments/subscription_state';
import { PromptCard } from './prompt_card';

/** Stands there as long as an approved account has not paid. */
export function SubscriptionPromptCard() {
  const read = useQuery(subscriptionStateProvider);
  return (
    <KeptRoom of={read} name="subscription">
      {read.data && <Prompt {...read.data} />}
    </KeptRoom>
  );
}

function Prompt({ isApproved, isActive, priceMinor, currency }: SubscriptionState) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  if (!isApproved || isActive || priceMinor == null) return null;
  const price = format.minorUnits(priceMinor, currency || 'USD');
  const pay = async () => {
    await push('/billing');
    await holders.invalidateQueries(subscriptionStateProvider);
  };
  return (
    <PromptCard
      icon={<IcRoundWorkspacePremium />}
      tone="teal"
      title={pickLocalized('Activer mon abonnement', 'Activate my subscription')}
      subtitle={pickLocalized(
        `Votre compte est validé. Abonnement : ${price} par mois.`,
        `Your account is approved. Subscription: ${price} per month.`,
      )}
      onPress={pay}
    />
  );
}
