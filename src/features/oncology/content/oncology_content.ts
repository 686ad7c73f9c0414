import { type QueryClient, queryOptions, useMutation, useQueryClient } from '@tanstack/react-query';
import type { OncologyContentItem, OncologyContentKind } from '../../../../contract/oncology/content';
import { callAppRpc } from '../../../core/backend/backend';
import { showErrorSnack } from '../../../core/navigation/snack';
import type { Language } from '../../../core/text/language';

/** A kind of content, or what the person has marked. */
export type ContentListKey = OncologyContentKind | 'FAVORITES';

const everyList = ['oncology_content'];

/** One list of approved content, narrowed to what matches a text. */
export const oncologyContentProvider = (listKey: ContentListKey, language: Language, search = '') =>
  queryOptions({
    queryKey: [...everyList, listKey, language, search],
    queryFn: async () =>
      (await (listKey === 'FAVORITES'
        ? callAppRpc('onco_favorites', { p_lang: language })
        : callAppRpc('onco_published', { p_kind: listKey, p_lang: language, p_q: search || null }))) ?? [],
  });

/** For whoever pulls a list down. */
export const rereadContent = (holders: QueryClient, listKey: ContentListKey): Promise<void> =>
  holders.invalidateQueries({ queryKey: [...everyList, listKey] });

/** Each list that shows the content follows at once, and is read again. */
function showFavourite(holders: QueryClient, id: string, favorite: boolean): Promise<void> {
  holders.setQueriesData<OncologyContentItem[]>({ queryKey: everyList }, (items) =>
    items?.map((item) => (item.id === id ? { ...item, favorite } : item)),
  );
  return holders.invalidateQueries({ queryKey: everyList });
}

export function useToggleFavourite({ id, favorite }: Pick<OncologyContentItem, 'id' | 'favorite'>) {
  const holders = useQueryClient();
  return useMutation({
    mutationFn: () => callAppRpc('onco_favorite_set', { p_content: id, p_on: !favorite }),
    onSuccess: () => void showFavourite(holders, id, !favorite),
    onError: showErrorSnack,
  });
}

/** What stands under one category, in the order of the list; what has none stands together too. */
export function byCategory(items: readonly OncologyContentItem[]): [string, OncologyContentItem[]][] {
  const groups = new Map<string, OncologyContentItem[]>();
  for (const item of items) {
    const category = item.category ?? '';
    groups.set(category, [...(groups.get(category) ?? []), item]);
  }
  return [...groups];
}
