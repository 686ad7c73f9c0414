import { useState } from 'react';
import IcOutlineLocalHospital from '~icons/ic/outline-local-hospital';
import IcRoundAddCircle from '~icons/ic/round-add-circle';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePage } from '../../../core/navigation/page_context';
import { facilitySearchProvider } from '../../../core/reference/facility_search';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { SearchField } from '../../../core/ui/fields/search_field';
import { useSearch } from '../../../core/ui/fields/use_search';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SearchResults } from '../../../core/ui/lists/search_results';
import { answered } from '../frame/file_details';
import styles from './list_field.module.css';
import type { Workplace } from './workplaces';

const shortestName = 3;

const missingName: Wording = ["Indiquez le nom de l'établissement.", 'Enter the facility name.'];

const declaration = [
  {
    kind: 'text',
    name: 'other_name',
    label: ["Nom de l'établissement", 'Facility name'],
    required: true,
    missing: missingName,
    check: (name) => (name.length < shortestName ? missingName : null),
  },
  { kind: 'text', name: 'other_city', label: ['Ville / commune', 'City'] },
  {
    kind: 'text',
    name: 'other_type',
    label: ['Type (hôpital, centre de santé, cabinet…)', 'Type (hospital, health centre…)'],
  },
  {
    kind: 'text',
    name: 'member_number',
    label: ["Votre numéro dans l'établissement (si existant)", 'Your number at the facility (if any)'],
  },
  {
    kind: 'note',
    text: [
      "Cette déclaration sera vérifiée : elle ne crée pas de fiche d'établissement. Vous pouvez poursuivre votre inscription.",
      'This declaration will be checked: it does not create a facility record. You can continue your registration.',
    ],
  },
] as const satisfies Questions;

/** Finds the facility where a professional works, or lets her declare it; closes with the `Workplace`. */
export function FacilityChooserSheet() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const search = useSearch({ searchFor: facilitySearchProvider, pause: 300, fewestLetters: 2 });
  const [isDeclaring, setDeclaring] = useState(false);
  const notListed = pickLocalized(
    'Autre — mon établissement ne figure pas dans la liste',
    'Other — my facility is not listed',
  );
  return isDeclaring ? (
    <FacilityDeclaration title={notListed} onBack={() => setDeclaring(false)} />
  ) : (
    <DialogFrame isTall title={pickLocalized("Établissement d'appartenance", 'Facility you belong to')}>
      <SearchField
        {...search.field}
        startsFocused
        isLabelShown
        label={pickLocalized(
          "Nom de l'établissement (2 lettres au moins)",
          'Facility name (2 letters at least)',
        )}
      />
      <div className={styles.field}>
        <SearchResults of={search}>
          {(found) => (
            <Card>
              {found.map(({ id, name, type, city, verified }) => (
                <ListRow
                  key={id}
                  leading={<IcOutlineLocalHospital />}
                  title={name}
                  subtitle={[
                    type,
                    city,
                    !verified && pickLocalized('inscription en cours', 'registration in progress'),
                  ]
                    .filter(Boolean)
                    .join(' · ')}
                  onPress={() => page.close({ org_id: id, name, type, city } satisfies Workplace)}
                />
              ))}
            </Card>
          )}
        </SearchResults>
        <Card>
          <ListRow leading={<IcRoundAddCircle />} title={notListed} onPress={() => setDeclaring(true)} />
        </Card>
      </div>
    </DialogFrame>
  );
}

interface FacilityDeclarationProps {
  title: string;
  onBack: () => void;
}

function FacilityDeclaration({ title, onBack }: FacilityDeclarationProps) {
  const pickLocalized = usePickLocalized();
  const backToSearch = (
    <TextButton label={pickLocalized('Revenir à la recherche', 'Back to search')} onPress={onBack} />
  );
  return (
    <FormDialog
      name="declared facility"
      about={null}
      title={title}
      saveLabel={pickLocalized('Ajouter', 'Add')}
      questions={[...declaration, { kind: 'own', view: backToSearch }]}
      save={async (declared): Promise<Workplace> => ({ ...answered(declared), name: declared.other_name })}
    />
  );
}
