import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundWorkspacePremium from '~icons/ic/round-workspace-premium';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { subscriptionStateProvider } from '../../features/coverage/subscription_state';
import { PromptCard } from './prompt_card';

/** Stands there as long as an approved account has not paid. */
export function SubscriptionPromptCard() {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const { data: subscription } = useQuery(subscriptionStateProvider);
  if (!subscription?.isApproved || subscription.isActive || subscription.priceMinor === null) return null;
  const price = format.minorUnits(subscription.priceMinor, subscription.currency || 'USD');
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
