import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import type { DirectoryRow } from '../../../contract/care_team';
import { ZonePicker } from '../../core/geo/zone_picker';
import { facilitySearchProvider } from '../../core/reference/facility_search';
import { specialtiesCatalogProvider } from '../../core/reference/specialties_catalog';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { RadioRows } from '../../core/ui/fields/radio_rows';
import { SearchField } from '../../core/ui/fields/search_field';
import { SelectField } from '../../core/ui/fields/select_field';
import { useSearch } from '../../core/ui/fields/use_search';
import { SearchResults } from '../../core/ui/lists/search_results';
import { organisationTypeText } from '../application/vocabulary/facility_vocabulary';
import { DoctorRow } from '../care_team/doctor_row';
import { hasFoundNobody, professionalDirectory } from '../care_team/professional_directory';

type Criterion = 'SPECIALTY' | 'HOSPITAL' | 'ZONE' | 'NAME';

interface CodeProps {
  code: string | null;
  onChange: (code: string | null) => void;
}

/** Finds a doctor by one thing that the patient knows; what she chose under the others waits there. */
export function BookingDoctorSearch({ onChoose }: { onChoose: (doctor: DirectoryRow) => void }) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const [criterion, setCriterion] = useState<Criterion>('SPECIALTY');
  const [specialty, setSpecialty] = useState<string | null>(null);
  const [facility, setFacility] = useState<string | null>(null);
  const [zone, setZone] = useState<string | null>(null);
  const search = useSearch({
    searchFor: (text) =>
      professionalDirectory(criterion === 'NAME' ? text : '', {
        p_specialty: criterion === 'SPECIALTY' ? specialty : null,
        p_org: criterion === 'HOSPITAL' ? facility : null,
        p_zone: criterion === 'ZONE' ? zone : null,
        p_sort: 'name',
        p_lang: language,
      }),
    pause: 350,
    isEmpty: hasFoundNobody,
  });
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
        onChange={setCriterion}
      />
      {criterion === 'SPECIALTY' && <SpecialtyField code={specialty} onChange={setSpecialty} />}
      {criterion === 'HOSPITAL' && <FacilityField code={facility} onChange={setFacility} />}
      {criterion === 'ZONE' && <ZonePicker code={zone} onChange={setZone} />}
      {criterion === 'NAME' && (
        <SearchField
          {...search.field}
          isLabelShown
          label={pickLocalized('Nom du médecin', "Doctor's name")}
        />
      )}
      <SearchResults of={search} empty={pickLocalized('Aucun médecin trouvé.', 'No doctor found.')}>
        {({ doctors }) =>
          doctors.map((doctor) => (
            <DoctorRow
              key={doctor.user_id}
              doctor={doctor}
              trailing={<IcRoundEventAvailable aria-hidden="true" />}
              onPress={() => onChoose(doctor)}
            />
          ))
        }
      </SearchResults>
    </>
  );
}

const everySpecialty = 'ALL';

function SpecialtyField({ code, onChange }: CodeProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const specialties = useQuery(specialtiesCatalogProvider).data ?? [];
  return (
    <SelectField
      label={pickLocalized('Spécialité', 'Specialty')}
      options={[
        { value: everySpecialty, label: pickLocalized('Toutes', 'All') },
        ...specialties.map((specialty) => ({ value: specialty.code, label: text(specialty.name) })),
      ]}
      value={code ?? everySpecialty}
      onChange={(chosen) => onChange(chosen === everySpecialty ? null : chosen)}
    />
  );
}

function FacilityField({ code, onChange }: CodeProps) {
  const pickLocalized = usePickLocalized();
  const search = useSearch({ searchFor: facilitySearchProvider, pause: 350, fewestLetters: 2 });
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
