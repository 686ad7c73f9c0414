import { useQuery } from '@tanstack/react-query';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import IcRoundPersonSearch from '~icons/ic/round-person-search';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useOncologyPages } from '../oncology_pages';
import styles from './oncology_cards.module.css';
import { oncologySpecialistsProvider, oncologySpecialtiesProvider } from './oncology_network';
import { OncologySpecialistCard } from './oncology_specialist_card';

interface OncologySpecialistsScreenProps {
  code: string;
  /** As the list of specialties has called it; after a reload it is looked up. */
  name: string | null;
}

/** The verified doctors of one specialty. */
export function OncologySpecialistsScreen({ code, name }: OncologySpecialistsScreenProps) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const pages = useOncologyPages();
  const specialists = useQuery(oncologySpecialistsProvider(code, language));
  const { data: specialties } = useQuery(oncologySpecialtiesProvider(language));
  const title = specialties?.find((specialty) => specialty.code === code)?.name ?? name;
  return (
    <SimplePage
      title={title ?? pickLocalized('Spécialistes', 'Specialists')}
      extra={<ActingForBanner />}
      onRefresh={() => specialists.refetch()}
    >
      <AsyncContent of={specialists}>
        {({ items, linked }) =>
          items && items.length > 0 ? (
            <>
              <p className={styles.aside}>
                {pickLocalized(
                  `${items.length} spécialiste(s) vérifié(s)`,
                  `${items.length} verified specialist(s)`,
                )}
              </p>
              <CardColumns>
                {items.map((specialist) => (
                  <OncologySpecialistCard key={specialist.user_id} specialist={specialist} />
                ))}
              </CardColumns>
            </>
          ) : (
            <>
              <EmptyNote icon={<IcRoundPersonSearch aria-hidden="true" />}>
                {linked
                  ? pickLocalized(
                      'Aucun spécialiste vérifié dans cette spécialité pour le moment.',
                      'No verified specialist in this specialty yet.',
                    )
                  : pickLocalized(
                      "Cette spécialité sera bientôt reliée à l'annuaire Tuvela.",
                      'This specialty will soon be linked to the Tuvela directory.',
                    )}
              </EmptyNote>
              <PrimaryButton
                icon={<IcRoundEventAvailable />}
                label={pickLocalized('Voir tous les médecins', 'See all doctors')}
                onPress={() => void pages.book()}
              />
            </>
          )
        }
      </AsyncContent>
    </SimplePage>
  );
}
