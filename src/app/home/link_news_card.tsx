import { useQuery } from '@tanstack/react-query';
import IcRoundChildCare from '~icons/ic/round-child-care';
import { keptFamilyProvider } from '../../core/account/kept_family';
import { displayName } from '../../core/account/represented_patients';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { labelled } from '../../core/text/wording';
import { rememberAnswer, seenLinksProvider } from '../../features/family/seen_links';
import { PromptCard } from './prompt_card';

/** Tells that the check of her link with a child has ended since she last looked. */
export function LinkNewsCard() {
  const pickLocalized = usePickLocalized();
  const { data: seen } = useQuery(seenLinksProvider);
  const family = useQuery({ ...keptFamilyProvider, enabled: seen?.isAwaiting === true, staleTime: 0 });
  if (!seen?.isAwaiting) return null;
  const leave = (id: string, location: '/family' | `/family/${string}`) => {
    void rememberAnswer(id, family.data?.savedAt === null ? family.data.data : null);
    void push(location);
  };
  return family.data?.data
    .filter(({ patient_id }) => !seen.answered.includes(patient_id))
    .map((child) => {
      const { patient_id: id, status } = child;
      if (status === 'VERIFIED') {
        return (
          <PromptCard
            key={id}
            icon={<IcRoundChildCare />}
            tone="green"
            title={labelled(
              pickLocalized,
              ['Inscription acceptée', 'Registration accepted'],
              displayName(child),
            )}
            subtitle={pickLocalized('Ouvrez son dossier.', 'Open the record.')}
            onPress={() => leave(id, `/family/${id}`)}
          />
        );
      }
      return (
        status === 'REJECTED' && (
          <PromptCard
            key={id}
            icon={<IcRoundChildCare />}
            tone="orange"
            title={labelled(
              pickLocalized,
              ['Inscription refusée', 'Registration declined'],
              displayName(child),
            )}
            subtitle={pickLocalized(
              'Voyez pourquoi, et envoyez un autre justificatif.',
              'See why, and send another proof.',
            )}
            onPress={() => leave(id, '/family')}
          />
        )
      );
    });
}
