import { useQuery } from '@tanstack/react-query';
import type { DirectoryParams } from '../../../contract/care_team';
import { ZonePicker } from '../../core/geo/zone_picker';
import { specialtiesCatalogProvider } from '../../core/reference/specialties_catalog';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { Card } from '../../core/ui/lists/card';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { CodeField } from './code_field';

type Filters = Required<Pick<DirectoryParams, 'p_specialty' | 'p_area' | 'p_zone'>>;

export const noFilters: Filters = { p_specialty: null, p_area: null, p_zone: null };

interface FollowFiltersPanelProps {
  filters: Filters;
  onChange: (filters: Filters) => void;
  onClear: () => void;
}

/** Narrows the search to a specialty, to what belongs to it, and to a place. */
export function FollowFiltersPanel({ filters, onChange, onClear }: FollowFiltersPanelProps) {
  const pickLocalized = usePickLocalized();
  const catalogue = useQuery(specialtiesCatalogProvider);
  const isSet = Object.values(filters).some((code) => code != null);
  return (
    <Card>
      <AsyncContent of={catalogue}>
        {(specialties) => {
          const areas = specialties.find(({ code }) => code === filters.p_specialty)?.areas ?? [];
          return (
            <>
              <CodeField
                label={pickLocalized('Spécialité', 'Specialty')}
                all={pickLocalized('Toutes', 'All')}
                options={specialties}
                value={filters.p_specialty}
                onChange={(code) => onChange({ ...filters, p_specialty: code, p_area: null })}
              />
              {areas.length > 0 && (
                <CodeField
                  label={pickLocalized('Sous-spécialité / domaine', 'Sub-specialty / area')}
                  all={pickLocalized('Tous', 'All')}
                  options={areas}
                  value={filters.p_area}
                  onChange={(code) => onChange({ ...filters, p_area: code })}
                />
              )}
            </>
          );
        }}
      </AsyncContent>
      <SectionTitle title={pickLocalized('Zone', 'Area')} />
      <ZonePicker code={filters.p_zone} onChange={(code) => onChange({ ...filters, p_zone: code })} />
      {isSet && (
        <TextButton label={pickLocalized('Effacer les filtres', 'Clear filters')} onPress={onClear} />
      )}
    </Card>
  );
}
