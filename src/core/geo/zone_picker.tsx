import { useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import IcRoundSearch from '~icons/ic/round-search';
import { type PickLocalized, usePickLocalized } from '../text/language';
import { useWording, type Wording } from '../text/wording';
import { TextButton } from '../ui/buttons/text_button';
import { SelectField } from '../ui/fields/select_field';
import { type Suggestion, SuggestionField } from '../ui/fields/suggestion_field';
import { GeoZoneRepository } from './geo_zone_repository';
import { chosenZone, createZoneCascade, type ZoneStep, zoneStepLabel } from './zone_cascade';
import styles from './zone_picker.module.css';

interface ZonePickerProps {
  /** The zone chosen so far. */
  code: string | null | undefined;
  /** Hears of the smallest zone chosen down to the communes and sectors. */
  onChange: (code: string | null) => void;
  /** The name of the neighbourhood chosen so far. */
  neighbourhood?: string | null;
  /** Hears of the neighbourhood's name. Neighbourhoods are only offered when somebody listens. */
  onNeighbourhoodChange?: (name: string | null) => void;
  required?: boolean;
  /** What is wrong with the choice. */
  error?: string | null;
  /** What a page calls its lists itself; they then stand alone, without the search by name. */
  labels?: readonly Wording[];
}

function statusText(pickLocalized: PickLocalized, status: string | null): string {
  if (status === 'OFFICIAL') return pickLocalized('officiel', 'official');
  if (status === 'CROSS_CHECKED') return pickLocalized('recoupé', 'cross-checked');
  return pickLocalized('à confirmer', 'to be confirmed');
}

const findPlaces = (pickLocalized: PickLocalized) => (text: string) => ({
  queryKey: ['geo_search', text, pickLocalized('fr', 'en')],
  queryFn: async (): Promise<Suggestion[]> =>
    (await GeoZoneRepository.search(text)).map(({ code, name, path, status }) => ({
      value: code,
      title: name,
      subtitle: [path, statusText(pickLocalized, status)].filter(Boolean).join(' · '),
    })),
});

/** Chooses a place of the country by its name or step by step. */
export function ZonePicker(props: ZonePickerProps) {
  const { code, neighbourhood, onNeighbourhoodChange, required, error, labels } = props;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [cascade] = useState(() => {
    const started = createZoneCascade(onNeighbourhoodChange ? 4 : 3);
    const isShown = code ? started.showZone(code) : started.show([]);
    void isShown.then(() => {
      const known = started.steps.getState()[3]?.options.find(({ name }) => name === neighbourhood);
      if (known) void started.choose(3, known.code);
    });
    return started;
  });
  const steps = useStore(cascade.steps);
  const [choices, setChoices] = useState(0);

  // A search takes a while, in which the form around may have changed.
  const listeners = useRef(props);
  useLayoutEffect(() => {
    listeners.current = props;
  });
  const report = () => {
    listeners.current.onChange(cascade.mostPrecise());
    reportNeighbourhood();
  };
  const reportNeighbourhood = () =>
    listeners.current.onNeighbourhoodChange?.(chosenZone(cascade.steps.getState()[3])?.name ?? null);

  const choose = (index: number, chosen: string) => {
    void cascade.choose(index, chosen || null);
    setChoices(choices + 1);
    if (index === 3) reportNeighbourhood();
    else report();
  };
  /** Reads more of an address. Without a network nothing is known then, which is no choice of hers. */
  const read = async (reading: Promise<void>) => {
    await reading;
    if (cascade.mostPrecise() != null) report();
  };

  return (
    <div className={styles.picker}>
      {!labels && (
        <SuggestionField
          // What was found no longer says where she is once she has chosen otherwise below.
          key={choices}
          label={pickLocalized('Rechercher un lieu par son nom', 'Search a place by name')}
          note={pickLocalized('Ou choisissez étape par étape ci-dessous', 'Or choose step by step below')}
          icon={<IcRoundSearch />}
          suggestionsFor={findPlaces(pickLocalized)}
          onChoose={({ value }) => read(cascade.showZone(value))}
        />
      )}
      {steps.map((step, index) => (
        <StepField
          key={index}
          step={step}
          index={index}
          label={labels?.[index] ? text(labels[index]) : zoneStepLabel(pickLocalized, steps, index)}
          required={index === 0 && required}
          error={index === 0 ? error : null}
          onChoose={(chosen) => choose(index, chosen)}
          onRetry={() => read(cascade.retry(index))}
        />
      ))}
    </div>
  );
}

interface StepFieldProps {
  step: ZoneStep;
  index: number;
  label: string;
  required?: boolean;
  error?: string | null;
  onChoose: (code: string) => void;
  onRetry: () => void;
}

function StepField({ step, index, label, required, error, onChoose, onRetry }: StepFieldProps) {
  const pickLocalized = usePickLocalized();
  const { options, chosen, isLoading, hasFailed } = step;
  // Many communes have no list of neighbourhoods, so its field doesn't announce itself.
  const isExpected = index === 0 || hasFailed || (isLoading && index < 3);
  if (options.length === 0 && !isExpected) return null;
  const none = { value: '', label: pickLocalized('Effacer ce choix', 'Clear this choice') };
  return (
    <div>
      <SelectField
        label={label}
        required={required}
        error={error}
        hint={isLoading ? pickLocalized('Chargement…', 'Loading…') : undefined}
        options={[
          ...(chosen == null ? [] : [none]),
          ...options.map(({ code, name }) => ({ value: code, label: name })),
        ]}
        value={chosen}
        disabled={options.length === 0 || isLoading}
        onChange={onChoose}
      />
      {hasFailed && (
        <div className={styles.failure} role="status">
          <p>{pickLocalized("La liste n'a pas pu être chargée.", 'The list could not be loaded.')}</p>
          <TextButton label={pickLocalized('Réessayer', 'Try again')} onPress={onRetry} />
        </div>
      )}
    </div>
  );
}
