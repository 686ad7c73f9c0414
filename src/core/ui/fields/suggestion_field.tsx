import { type KeyboardEvent, useEffect, useId, useRef, useState } from 'react';
import IcRoundClose from '~icons/ic/round-close';
import { type PickLocalized, usePickLocalized } from '../../text/language';
import { IconButton } from '../buttons/icon_button';
import { SearchResults } from '../lists/search_results';
import { FieldFrame, type FieldFrameProps } from './field_frame';
import styles from './suggestion_field.module.css';
import { useSearch } from './use_search';

export interface Suggestion {
  value: string;
  title: string;
  subtitle?: string;
}

interface SuggestionFieldProps<Item extends Suggestion>
  extends Pick<FieldFrameProps, 'label' | 'note' | 'icon'> {
  /** Where the suggestions for a text come from. */
  suggestionsFor: (text: string) => { queryKey: readonly unknown[]; queryFn: () => Promise<Item[]> };
  onChoose: (item: Item) => void;
  /** How long nothing is typed before it is searched, in milliseconds. */
  pause?: number;
  fewestLetters?: number;
}

const countText = (pickLocalized: PickLocalized, count: number): string =>
  pickLocalized(
    `${count} ${count > 1 ? 'résultats' : 'résultat'}`,
    `${count} ${count === 1 ? 'result' : 'results'}`,
  );

/**
 * A search whose results stand right below what is typed, to take one of them. They are part of the page, so that
 * they scroll with it, also in a dialog and above the phone's keyboard.
 */
export function SuggestionField<Item extends Suggestion>({
  suggestionsFor,
  onChoose,
  pause = 250,
  fewestLetters = 2,
  note,
  ...frame
}: SuggestionFieldProps<Item>) {
  const pickLocalized = usePickLocalized();
  const input = useRef<HTMLInputElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const listId = useId();
  const [isSearching, setSearching] = useState(false);
  const [pointed, setPointed] = useState(0);
  const search = useSearch({ searchFor: suggestionsFor, pause, fewestLetters, enabled: isSearching });
  const { isOpen, isUpToDate, results } = search;
  const found = isOpen ? (results.data ?? []) : [];

  // biome-ignore lint/correctness/useExhaustiveDependencies: other results are as high as they are
  useEffect(() => {
    list.current?.scrollIntoView({ block: 'nearest' });
  }, [results.data, isOpen]);

  const type = (changed: string) => {
    search.field.onChange(changed);
    setSearching(true);
    setPointed(0);
  };
  const choose = (item: Item) => {
    search.field.onChange(item.title);
    setSearching(false);
    onChoose(item);
  };
  const point = (index: number) => {
    setPointed(index);
    document.getElementById(`${listId}-${index}`)?.scrollIntoView({ block: 'nearest' });
  };

  const press = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    const pointedItem = isUpToDate ? found[pointed] : undefined;
    if (event.key === 'Enter' && pointedItem) choose(pointedItem);
    else if (event.key === 'ArrowDown') point(Math.min(pointed + 1, found.length - 1));
    else if (event.key === 'ArrowUp') point(Math.max(pointed - 1, 0));
    else if (event.key === 'Escape' && isOpen) setSearching(false);
    else if (event.key !== 'Enter') return;
    // A search neither sends the form around it, nor does leaving its results close the dialog.
    event.preventDefault();
  };

  return (
    <div>
      <FieldFrame
        {...frame}
        note={isOpen ? undefined : note}
        trailing={
          search.field.value !== '' && (
            <IconButton
              label={pickLocalized('Effacer', 'Clear')}
              icon={<IcRoundClose />}
              onPress={() => {
                type('');
                input.current?.focus();
              }}
            />
          )
        }
      >
        {(attributes) => (
          <input
            {...attributes}
            ref={input}
            role="combobox"
            aria-autocomplete="list"
            aria-expanded={isOpen}
            aria-controls={listId}
            aria-activedescendant={found.length > 0 ? `${listId}-${pointed}` : undefined}
            type="text"
            enterKeyHint="search"
            autoComplete="off"
            spellCheck={false}
            value={search.field.value}
            onChange={(event) => type(event.currentTarget.value)}
            onKeyDown={press}
          />
        )}
      </FieldFrame>
      <p className={styles.status} role="status">
        {isOpen && isUpToDate && results.data && countText(pickLocalized, found.length)}
      </p>
      <div ref={list} className={styles.card} hidden={!isOpen}>
        <SearchResults of={search}>
          {(items) => (
            <div id={listId} role="listbox" aria-label={frame.label}>
              {items.map((item, index) => (
                // biome-ignore lint/a11y/useKeyWithClickEvents lint/a11y/useFocusableInteractive: the keyboard stays in the field
                <div
                  key={item.value}
                  id={`${listId}-${index}`}
                  className={styles.option}
                  role="option"
                  aria-selected={index === pointed}
                  onClick={() => choose(item)}
                >
                  <span className={styles.title}>{item.title}</span>
                  {item.subtitle && <span className={styles.subtitle}>{item.subtitle}</span>}
                </div>
              ))}
            </div>
          )}
        </SearchResults>
      </div>
    </div>
  );
}
