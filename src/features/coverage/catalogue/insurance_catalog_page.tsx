import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundHealthAndSafety from '~icons/ic/round-health-and-safety';
import type { CatalogueOrganisationRow } from '../../../../contract/coverage/plans';
import { push } from '../../../core/navigation/page_stack';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { foldForSearch } from '../../../core/text/fold_for_search';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SearchField } from '../../../core/ui/fields/search_field';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { insuranceCatalogProvider } from './insurance_catalog';

/** Where a member discovers who publishes plans, and compares them. */
export function InsuranceCatalogPage() {
  const pickLocalized = usePickLocalized();
  const catalogue = useQuery({ ...insuranceCatalogProvider, refetchOnMount: 'always' });
  const [search, setSearch] = useState('');
  const wanted = foldForSearch(search.trim());
  return (
    <SimplePage
      title={pickLocalized('Assurances et mutuelles', 'Insurers and mutuals')}
      onRefresh={catalogue.refetch}
    >
      <InfoNote icon={<IcRoundHealthAndSafety />} tone="teal">
        {pickLocalized(
          'Choisissez un assureur ou une mutuelle validé par Tuvela, comparez les offres et souscrivez directement.',
          'Choose an insurer or mutual approved by Tuvela, compare plans and subscribe directly.',
        )}
      </InfoNote>
      <SearchField
        label={pickLocalized('Rechercher un assureur ou une mutuelle', 'Search an insurer or mutual')}
        value={search}
        onChange={setSearch}
      />
      <AsyncContent
        of={{
          ...catalogue,
          data: catalogue.data?.filter(({ name }) => foldForSearch(name).includes(wanted)),
        }}
        isEmpty={(organisations) => organisations.length === 0}
        empty={pickLocalized(
          "Aucun assureur ni mutuelle n'a encore publié d'offre.",
          'No insurer or mutual has published a plan yet.',
        )}
      >
        {(organisations) =>
          organisations.map((organisation) => (
            <OrganisationRow key={organisation.org_id} organisation={organisation} />
          ))
        }
      </AsyncContent>
    </SimplePage>
  );
}

function OrganisationRow({ organisation }: { organisation: CatalogueOrganisationRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { org_id, name, type, zone_label, offers } = organisation;
  const [first] = offers ?? [];
  const count = offers?.length ?? 0;
  const facts = [
    type === 'MUTUAL' ? pickLocalized('Mutuelle', 'Mutual') : pickLocalized('Assurance', 'Insurer'),
    zone_label,
    first
      ? pickLocalized(countedInFrench(count, 'offre'), countedInEnglish(count, 'plan'))
      : pickLocalized('aucune offre', 'no plan'),
    first &&
      pickLocalized('à partir de ', 'from ') + format.minorUnits(first.premium_minor, first.currency.trim()),
  ];
  return (
    <ListRow
      leading={<IcRoundHealthAndSafety />}
      tone="teal"
      title={name}
      subtitle={facts.filter(Boolean).join(' · ')}
      trailing={first && <IcRoundChevronRight />}
      onPress={first && (() => void push(`/insurance/catalog/${org_id}`))}
    />
  );
}
