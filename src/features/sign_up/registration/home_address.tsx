import { useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineCloudOff from '~icons/ic/outline-cloud-off';
import IcOutlineHome from '~icons/ic/outline-home';
import IcOutlineLocationCity from '~icons/ic/outline-location-city';
import IcOutlineMap from '~icons/ic/outline-map';
import IcOutlinePlace from '~icons/ic/outline-place';
import IcOutlineVilla from '~icons/ic/outline-villa';
import IcRoundRefresh from '~icons/ic/round-refresh';
import type { JsonMap } from '../../../core/backend/json_map';
import { useFormField } from '../../../core/form/form_field';
import { textOf } from '../../../core/form/text_answer';
import type { GeoZone } from '../../../core/geo/geo_zone_repository';
import type { ZoneCascade, ZoneStep } from '../../../core/geo/zone_cascade';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SelectField } from '../../../core/ui/fields/select_field';
import { TextField } from '../../../core/ui/fields/text_field';

const toOption = ({ code, name }: GeoZone) => ({ value: code, label: name });

export const communeLabel = (pickLocalized: PickLocalized, city: GeoZone | undefined): string =>
  city?.level === 'TERRITORY' ? pickLocalized('Secteur / chefferie', 'Sector / chiefdom') : 'Commune';

/** The province and what lies in it, each list read once the zone above it is chosen. */
export function HomeAddress({ zones }: { zones: ZoneCascade }) {
  const pickLocalized = usePickLocalized();
  const [provinces, cities, communes, neighbourhoods] = useStore(zones.steps);
  const province = useFormField('provinceCode');
  const city = useFormField('cityCode');
  const commune = useFormField('communeCode');
  const detail = useFormField('addressDetail');
  const [provinceCode, cityCode, communeCode] = [province, city, commune].map(
    ({ value }) => textOf(value) || null,
  );
  const hintOf = (step: ZoneStep | undefined, isOpen: boolean, chooseFirst: string) => {
    if (!isOpen) return chooseFirst;
    if (step?.isLoading) return pickLocalized('Chargement…', 'Loading…');
    if (step?.options.length === 0)
      return pickLocalized('Liste pas encore disponible', 'List not available yet');
    return pickLocalized('Sélectionner', 'Select');
  };
  const choose = (index: number, code: string, codes: JsonMap) => {
    province.changeAll(codes);
    void zones.choose(index, code);
  };

  return (
    <>
      {provinces?.hasFailed && (
        <>
          <InfoNote icon={<IcOutlineCloudOff />} tone="orange">
            {pickLocalized(
              "La liste des provinces n'a pas pu être chargée (réseau). Vous pourrez compléter votre adresse plus tard.",
              'The province list could not be loaded (network). You can complete your address later.',
            )}
          </InfoNote>
          <TextButton
            label={pickLocalized('Réessayer', 'Try again')}
            icon={<IcRoundRefresh />}
            onPress={() => zones.show([provinceCode, cityCode, communeCode])}
          />
        </>
      )}
      <SelectField
        label="Province"
        required
        icon={<IcOutlineMap />}
        hint={hintOf(provinces, true, '')}
        options={provinces?.options.map(toOption) ?? []}
        value={provinceCode ?? null}
        onChange={(code) => choose(0, code, { provinceCode: code, cityCode: null, communeCode: null })}
        error={province.error}
      />
      <SelectField
        label={pickLocalized('Ville ou territoire', 'City or territory')}
        icon={<IcOutlineLocationCity />}
        hint={hintOf(
          cities,
          Boolean(provinceCode),
          pickLocalized("Choisissez d'abord la province", 'Choose the province first'),
        )}
        disabled={!cities?.options.length}
        options={cities?.options.map(toOption) ?? []}
        value={cityCode ?? null}
        onChange={(code) => choose(1, code, { cityCode: code, communeCode: null })}
      />
      <SelectField
        label={communeLabel(
          pickLocalized,
          cities?.options.find(({ code }) => code === cityCode),
        )}
        icon={<IcOutlinePlace />}
        hint={hintOf(
          communes,
          Boolean(cityCode),
          pickLocalized("Choisissez d'abord la ville", 'Choose the city first'),
        )}
        disabled={!communes?.options.length}
        options={communes?.options.map(toOption) ?? []}
        value={communeCode ?? null}
        onChange={(code) => choose(2, code, { communeCode: code })}
      />
      <Neighbourhood
        key={communeCode}
        names={neighbourhoods?.options.map(({ name }) => name) ?? []}
        text={textOf(detail.value)}
        onChange={detail.change}
      />
    </>
  );
}

const otherName = '__other__';

interface NeighbourhoodProps {
  /** The neighbourhoods that are known in the commune. */
  names: string[];
  text: string;
  onChange: (text: string) => void;
}

/** Chosen among the known ones, or written. */
function Neighbourhood({ names, text, onChange }: NeighbourhoodProps) {
  const pickLocalized = usePickLocalized();
  const [isOther, setOther] = useState(false);
  const written = text.trim();
  const isWritten = isOther || (written !== '' && !names.includes(written));
  return (
    <>
      {names.length > 0 && (
        <SelectField
          label={pickLocalized('Quartier', 'Neighbourhood')}
          icon={<IcOutlineVilla />}
          options={[
            ...names.map((name) => ({ value: name, label: name })),
            { value: otherName, label: pickLocalized('Autre (préciser)', 'Other (specify)') },
          ]}
          value={isWritten ? otherName : written || null}
          onChange={(name) => {
            setOther(name === otherName);
            onChange(name === otherName ? '' : name);
          }}
        />
      )}
      {(isWritten || names.length === 0) && (
        <TextField
          label={pickLocalized('Quartier / Avenue', 'Neighbourhood / Avenue')}
          isLabelHidden={names.length > 0}
          icon={<IcOutlineHome />}
          hint={pickLocalized('Ex. : Quartier 1, avenue des Héros', 'E.g. Quartier 1, avenue des Héros')}
          maxLength={200}
          defaultValue={text}
          onChange={(typed) => {
            setOther(true);
            onChange(typed);
          }}
        />
      )}
    </>
  );
}
