import { useQuery, useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import IcOutlineArticle from '~icons/ic/outline-article';
import IcOutlineCampaign from '~icons/ic/outline-campaign';
import IcOutlineHelp from '~icons/ic/outline-help';
import IcRoundBookmark from '~icons/ic/round-bookmark';
import IcRoundBookmarkBorder from '~icons/ic/round-bookmark-border';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import IcRoundTranslate from '~icons/ic/round-translate';
import type { OncologyContentItem } from '../../../../contract/oncology/content';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { SearchField } from '../../../core/ui/fields/search_field';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { PageBody } from '../../../core/ui/pages/page_body';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TabbedPage } from '../../../core/ui/pages/tabbed_page';
import { SpecialistButton } from '../oncology_buttons';
import { useOncologyPages } from '../oncology_pages';
import { campaignDays } from './campaign_days';
import { byCategory, type ContentListKey, oncologyContentProvider, rereadContent } from './oncology_content';

interface Library {
  title: Wording;
  lists: readonly [key: ContentListKey, tab: Wording][];
}

const libraries = {
  EDUCATION: {
    title: ['Information et éducation', 'Information and education'],
    lists: [
      ['EDUCATION', 'Articles'],
      ['FAQ', ['Questions fréquentes', 'FAQ']],
      ['GLOSSARY', ['Glossaire', 'Glossary']],
      ['FAVORITES', ['Favoris', 'Favourites']],
    ],
  },
  PREVENTION: {
    title: ['Prévention', 'Prevention'],
    lists: [
      ['PREVENTION', ['Conseils', 'Advice']],
      ['CAMPAIGN', ['Campagnes', 'Campaigns']],
    ],
  },
  SCREENING: { title: ['Dépistage', 'Screening'], lists: [['SCREENING', ['Dépistage', 'Screening']]] },
} as const satisfies Record<string, Library>;

/** What the medical committee has approved of one kind, with a search. */
export function OncologyContentLibraryPage({ kind }: { kind: keyof typeof libraries }) {
  const text = useWording();
  const holders = useQueryClient();
  const [search, setSearch] = useState('');
  const { title, lists }: Library = libraries[kind];
  const [only, ...others] = lists;
  if (only && others.length === 0)
    return (
      <SimplePage title={text(title)} onRefresh={() => rereadContent(holders, only[0])}>
        <OncologyContentList listKey={only[0]} search={search} onSearch={setSearch} />
      </SimplePage>
    );
  return (
    <TabbedPage
      title={text(title)}
      initial={lists[0]?.[0] ?? 'FAVORITES'}
      tabs={lists.map(([listKey, tab]) => ({
        value: listKey,
        label: text(tab),
        content: (
          <PageBody onRefresh={() => rereadContent(holders, listKey)}>
            <OncologyContentList listKey={listKey} search={search} onSearch={setSearch} />
          </PageBody>
        ),
      }))}
    />
  );
}

interface OncologyContentListProps {
  listKey: ContentListKey;
  /** Shared by all lists of the page; what is marked is shown whole. */
  search: string;
  onSearch: (text: string) => void;
}

function OncologyContentList({ listKey, search, onSearch }: OncologyContentListProps) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const wanted = listKey === 'FAVORITES' ? '' : search.trim();
  const items = useQuery(oncologyContentProvider(listKey, language, wanted));
  return (
    <>
      <SearchField
        label={pickLocalized("Rechercher (ex. sein, col de l'utérus)", 'Search (e.g. breast, cervix)')}
        value={search}
        onChange={onSearch}
        onSearch={() => void items.refetch()}
      />
      <AsyncContent of={items}>
        {(found) =>
          found.length === 0 ? (
            <OncologyContentEmptyState listKey={listKey} hasSearch={wanted !== ''} />
          ) : (
            byCategory(found).map(([category, group]) => (
              <Group key={category} category={category} items={group} />
            ))
          )
        }
      </AsyncContent>
    </>
  );
}

function Group({ category, items }: { category: string; items: readonly OncologyContentItem[] }) {
  return (
    <>
      {category && <SectionTitle title={category} />}
      {items.map((item) => (
        <OncologyContentCard key={item.id} item={item} />
      ))}
    </>
  );
}

const icons: Record<string, ReactNode> = {
  FAQ: <IcOutlineHelp />,
  GLOSSARY: <IcRoundTranslate />,
  CAMPAIGN: <IcOutlineCampaign />,
};

function OncologyContentCard({ item }: { item: OncologyContentItem }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const pages = useOncologyPages();
  const { id, kind, title, summary, favorite, details } = item;
  const days = campaignDays(format, item);
  return (
    <ListRow
      leading={icons[kind] ?? <IcOutlineArticle />}
      tone="blue"
      title={title}
      subtitle={
        kind === 'CAMPAIGN' ? (
          <>
            {days}
            {days && details?.place && <br />}
            {details?.place}
          </>
        ) : (
          summary
        )
      }
      trailing={
        favorite ? (
          <IcRoundBookmark
            aria-label={pickLocalized('Favori', 'Favourite')}
            role="img"
            style={toneStyle('teal')}
          />
        ) : (
          <IcRoundChevronRight aria-hidden="true" />
        )
      }
      onPress={() => void pages.open('/oncology/content', { kind, id }, item)}
    />
  );
}

const emptyLists: Partial<Record<ContentListKey, Wording>> = {
  FAVORITES: [
    "Aucun favori. Touchez le signet d'un contenu pour le retrouver ici.",
    'No favourite yet. Tap the bookmark on a content to find it here.',
  ],
  CAMPAIGN: ['Aucune campagne en cours ou à venir.', 'No current or upcoming campaign.'],
};

function OncologyContentEmptyState({ listKey, hasSearch }: { listKey: ContentListKey; hasSearch: boolean }) {
  const text = useWording();
  return (
    <>
      <EmptyNote
        icon={
          listKey === 'FAVORITES' ? (
            <IcRoundBookmarkBorder aria-hidden="true" />
          ) : (
            <IcRoundHourglassTop aria-hidden="true" />
          )
        }
      >
        {text(
          hasSearch
            ? ['Aucun résultat pour cette recherche.', 'No result for this search.']
            : (emptyLists[listKey] ?? [
                'Contenus en cours de validation par le comité médical de Tuvela.',
                'Content under review by the Tuvela medical committee.',
              ]),
        )}
      </EmptyNote>
      <SpecialistButton isAside />
    </>
  );
}
