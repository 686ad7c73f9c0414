import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import styles from './conversation_search_results.module.css';

interface ConversationSearchResultsProps {
  hits: readonly { id: string; title: string; subtitle?: string | null }[];
}

/** The conversations that a search has found; going back from one returns to them. */
export function ConversationSearchResults({ hits }: ConversationSearchResultsProps) {
  const pickLocalized = usePickLocalized();
  if (hits.length === 0) return <EmptyNote>{pickLocalized('Aucun résultat.', 'No results.')}</EmptyNote>;
  return (
    <div className={styles.results}>
      {hits.map((hit) => (
        <ListRow
          key={hit.id}
          title={hit.title}
          subtitle={hit.subtitle && <span className={styles.excerpt}>{hit.subtitle}</span>}
          onPress={() => push(`/connect/${hit.id}`)}
        />
      ))}
    </div>
  );
}
