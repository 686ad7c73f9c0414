import { useStore } from 'zustand';
import IcOutlineLocationCity from '~icons/ic/outline-location-city';
import IcOutlineMap from '~icons/ic/outline-map';
import IcOutlinePlace from '~icons/ic/outline-place';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { usePickLocalized } from '../text/language';
import { TextButton } from '../ui/buttons/text_button';
import { SelectField } from '../ui/fields/select_field';
import { type ZoneCascade, type ZoneStep, zoneStepLabel } from './zone_cascade';

interface ZoneListsProps {
  zones: ZoneCascade;
  /** What is chosen from the province down, where a form knows it before the lists do. */
  codes?: readonly (string | null)[];
  onChoose: (index: number, code: string) => void;
  required?: boolean;
  /** What is wrong with the province. */
  error?: string | null;
}

const icons = [<IcOutlineMap key={0} />, <IcOutlineLocationCity key={1} />, <IcOutlinePlace key={2} />];

/** The province and what lies in it: three lists, each read once the zone above it is chosen. */
export function ZoneLists({ zones, codes, onChoose, required, error }: ZoneListsProps) {
  const pickLocalized = usePickLocalized();
  const steps = useStore(zones.steps);
  const chosen = codes ?? steps.map((step) => step.chosen);
  const hintOf = ({ isLoading, hasFailed, options }: ZoneStep, index: number) => {
    if (index === 1 && !chosen[0])
      return pickLocalized("Choisissez d'abord la province", 'Choose the province first');
    if (index === 2 && !chosen[1])
      return pickLocalized("Choisissez d'abord la ville", 'Choose the city first');
    if (isLoading) return pickLocalized('Chargement…', 'Loading…');
    if (hasFailed) return pickLocalized("La liste n'a pas pu être chargée.", 'The list could not be loaded.');
    if (options.length === 0) return pickLocalized('Liste pas encore disponible', 'List not available yet');
    return pickLocalized('Sélectionner', 'Select');
  };
  return steps.slice(0, 3).map((step, index) => (
    <div key={index}>
      <SelectField
        label={zoneStepLabel(pickLocalized, steps, index)}
        required={index === 0 && required}
        icon={icons[index]}
        hint={hintOf(step, index)}
        disabled={index > 0 && step.options.length === 0}
        options={step.options.map(({ code, name }) => ({ value: code, label: name }))}
        value={chosen[index] ?? null}
        onChange={(code) => onChoose(index, code)}
        error={index === 0 ? error : null}
      />
      {step.hasFailed && (
        <TextButton
          label={pickLocalized('Réessayer', 'Try again')}
          icon={<IcRoundRefresh />}
          onPress={() => void zones.retry(index)}
        />
      )}
    </div>
  ));
}
