import { useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineCloudOff from '~icons/ic/outline-cloud-off';
import IcOutlineHome from '~icons/ic/outline-home';
import IcOutlineVilla from '~icons/ic/outline-villa';
import { useFormField } from '../../../core/form/form_field';
import { textOf } from '../../../core/form/text_answer';
import type { GeoZone } from '../../../core/geo/geo_zone_repository';
import type { ZoneCascade } from '../../../core/geo/zone_cascade';
import { ZoneLists } from '../../../core/geo/zone_lists';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SelectField } from '../../../core/ui/fields/select_field';
import { TextField } from '../../../core/ui/fields/text_field';

export const communeLabel = (pickLocalized: PickLocalized, city: GeoZone | undefined): string =>
  city?.level === 'TERRITORY' ? pickLocalized('Secteur / chefferie', 'Sector / chiefdom') : 'Commune';

const codeNames = ['provinceCode', 'cityCode', 'communeCode'];

/** Where somebody lives, down to the neighbourhood. */
export function HomeAddress({ zones }: { zones: ZoneCascade }) {
  const pickLocalized = usePickLocalized();
  const [provinces, , , neighbourhoods] = useStore(zones.steps);
  const province = useFormField('provinceCode');
  const city = useFormField('cityCode');
  const commune = useFormField('communeCode');
  const detail = useFormField('addressDetail');
  const codes = [province, city, commune].map(({ value }) => textOf(value) || null);
  const choose = (index: number, code: string) => {
    const below = codeNames.slice(index + 1).map((name) => [name, null]);
    province.changeAll({ ...Object.fromEntries(below), [codeNames[index] ?? '']: code });
    void zones.choose(index, code);
  };

  return (
    <>
      {provinces?.hasFailed && (
        <InfoNote icon={<IcOutlineCloudOff />} tone="orange">
          {pickLocalized(
            "La liste des provinces n'a pas pu être chargée (réseau). Vous pourrez compléter votre adresse plus tard.",
            'The province list could not be loaded (network). You can complete your address later.',
          )}
        </InfoNote>
      )}
      <ZoneLists zones={zones} codes={codes} onChoose={choose} required error={province.error} />
      <Neighbourhood
        key={codes[2]}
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
