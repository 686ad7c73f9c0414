import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import type { DirectoryRow } from '../../../contract/care_team';
import { ZonePicker } from '../../core/geo/zone_picker';
import { facilitySearchProvider } from '../../core/reference/facility_search';
import { specialtiesCatalogProvider } from '../../core/reference/specialties_catalog';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { firstTwoLetters } from '../../core/text/names';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { RadioRows } from '../../core/ui/fields/radio_rows';
import { SearchField } from '../../core/ui/fields/search_field';
import { useSearch } from '../../core/ui/fields/use_search';
import { RowColumns } from '../../core/ui/lists/row_columns';
import { SearchResults } from '../../core/ui/lists/search_results';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { CodeField } from '../care_team/code_field';
import { DoctorRow } from '../care_team/doctor_row';
import { hasFoundNobody, professionalDirectory } from '../care_team/professional_directory';
import { organisationTypeText } from '../dossier/vocabulary/facility_vocabulary';

type Criterion = 'SPECIALTY' | 'HOSPITAL' | 'ZONE' | 'NAME';

/** Finds a doctor by one thing that the patient knows; what she chose under the others waits there. */
export function BookingDoctorSearch({ onChoose }: { onChoose: (doctor: DirectoryRow) => void }) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const [criterion, setCriterion] = useState<Criterion>('SPECIALTY');
  const [specialty, setSpecialty] = useState<string | null>(null);
  const [facility, setFacility] = useState<string | null>(null);
  const [zone, setZone] = useState<string | null>(null);
  const [typedName, setTypedName] = useState('');
  /** The one that is searched: it waits for its button. */
  const [name, setName] = useState('');
  const specialties = useQuery(specialtiesCatalogProvider);
  const found = useQuery(
    professionalDirectory(criterion === 'NAME' ? name : '', {
      p_specialty: criterion === 'SPECIALTY' ? specialty : null,
      p_org: criterion === 'HOSPITAL' ? facility : null,
      p_zone: criterion === 'ZONE' ? zone : null,
      p_sort: 'name',
      p_lang: language,
    }),
  );
  const searchName = () => {
    const wanted = typedName.trim();
    if (wanted === name) void found.refetch();
    setName(wanted);
  };
  return (
    <>
      <ChoiceChips<Criterion>
        isLabelHidden
        label={pickLocalized('Comment chercher', 'How to search')}
        options={[
          { value: 'SPECIALTY', label: pickLocalized('Par spécialité', 'By specialty') },
          { value: 'HOSPITAL', label: pickLocalized('Par hôpital', 'By hospital') },
          { value: 'ZONE', label: pickLocalized('Par zone', 'By area') },
          { value: 'NAME', label: pickLocalized('Par nom', 'By name') },
        ]}
        value={criterion}
        onChange={(next) => {
          setCriterion(next);
          setName(typedName.trim());
        }}
        onAgain={() => void found.refetch()}
      />
      {criterion === 'SPECIALTY' && (
        <CodeField
          label={pickLocalized('Spécialité', 'Specialty')}
          all={pickLocalized('Toutes', 'All')}
          options={specialties.data ?? []}
          value={specialty}
          onChange={setSpecialty}
        />
      )}
      {criterion === 'HOSPITAL' && <FacilityField code={facility} onChange={setFacility} />}
      {criterion === 'ZONE' && <ZonePicker code={zone} onChange={setZone} />}
      {criterion === 'NAME' && (
        <SearchField
          isLabelShown
          hasButton
          label={pickLocalized('Nom du médecin', "Doctor's name")}
          value={typedName}
          onChange={setTypedName}
          onSearch={searchName}
          busy={found.isFetching}
        />
      )}
      <AsyncContent
        of={found}
        isEmpty={hasFoundNobody}
        empty={pickLocalized('Aucun médecin trouvé.', 'No doctor found.')}
      >
        {({ doctors }) => (
          <RowColumns>
            {doctors.map((doctor) => (
              <DoctorRow
                key={doctor.user_id}
                doctor={doctor}
                initials={firstTwoLetters(doctor.name.trim().toUpperCase())}
                trailing={<IcRoundEventAvailable aria-hidden="true" />}
                onPress={() => onChoose(doctor)}
              />
            ))}
          </RowColumns>
        )}
      </AsyncContent>
    </>
  );
}

interface FacilityFieldProps {
  code: string | null;
  onChange: (code: string) => void;
}

function FacilityField({ code, onChange }: FacilityFieldProps) {
  const pickLocalized = usePickLocalized();
  const search = useSearch({ searchFor: facilitySearchProvider, fewestLetters: 2 });
  return (
    <>
      <SearchField
        {...search.field}
        isLabelShown
        label={pickLocalized("Nom de l'hôpital ou de la clinique", 'Hospital or clinic name')}
      />
      <SearchResults of={search}>
        {(facilities) => (
          <RadioRows
            label={pickLocalized('Établissement', 'Facility')}
            options={facilities.map(({ id, name, type, city }) => ({
              value: id,
              label: name,
              description: [type && organisationTypeText(pickLocalized, type), city]
                .filter(Boolean)
                .join(' · '),
            }))}
            value={code ?? ''}
            onChange={onChange}
          />
        )}
      </SearchResults>
    </>
  );
}
