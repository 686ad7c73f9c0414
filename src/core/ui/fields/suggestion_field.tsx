import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { type KeyboardEvent, useEffect, useId, useRef, useState } from 'react';
import IcRoundClose from '~icons/ic/round-close';
import { type PickLocalized, usePickLocalized } from '../../text/language';
import { IconButton } from '../buttons/icon_button';
import { AsyncContent } from '../pages/async_content';
import { FieldFrame, type FieldFrameProps } from './field_frame';
import styles from './suggestion_field.module.css';
import { useSettled } from './use_settled';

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
}

const fewestLetters = 2;
const typingPause = 250;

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
  note,
  ...frame
}: SuggestionFieldProps<Item>) {
  const pickLocalized = usePickLocalized();
  const input = useRef<HTMLInputElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const listId = useId();
  const [text, setText] = useState('');
  const [isSearching, setSearching] = useState(false);
  const [pointed, setPointed] = useState(0);

  const typed = text.trim();
  const wanted = useSettled(typed, typingPause);
  const isOpen = isSearching && typed.length >= fewestLetters;
  const search = useQuery({
    ...suggestionsFor(wanted),
    enabled: isOpen && wanted.length >= fewestLetters,
    placeholderData: keepPreviousData,
  });
  const found = isOpen ? (search.data ?? []) : [];
  /** Until then the results still belong to what was typed before. */
  const isUpToDate = wanted === typed && !search.isPlaceholderData;

  // biome-ignore lint/correctness/useExhaustiveDependencies: other results are as high as they are
  useEffect(() => {
    list.current?.scrollIntoView({ block: 'nearest' });
  }, [search.data, isOpen]);

  const type = (changed: string) => {
    setText(changed);
    setSearching(true);
    setPointed(0);
  };
  const choose = (item: Item) => {
    setText(item.title);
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
          text !== '' && (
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
            value={text}
            onChange={(event) => type(event.currentTarget.value)}
            onKeyDown={press}
          />
        )}
      </FieldFrame>
      <p className={styles.status} role="status">
        {isOpen && search.isSuccess && countText(pickLocalized, found.length)}
      </p>
      <div ref={list} className={styles.card} hidden={!isOpen}>
        <AsyncContent
          of={search}
          isEmpty={(items) => items.length === 0}
          empty={pickLocalized('Aucun résultat.', 'No results.')}
        >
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
        </AsyncContent>
      </div>
    </div>
  );
}
