import { useState } from 'react';
import IcRoundAddCircle from '~icons/ic/round-add-circle';
import { usePage } from '../../../core/navigation/page_context';
import type { TrainingInstitution } from '../../../core/reference/education_catalog';
import { foldForSearch } from '../../../core/text/fold_for_search';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { SearchField } from '../../../core/ui/fields/search_field';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';

/** What the sheet answers for an institution that isn't among those offered. */
export const missingInstitution = '__MISSING__';

export const findInstitutions = (institutions: readonly TrainingInstitution[], text: string) => {
  const wanted = foldForSearch(text.trim());
  return institutions.filter(({ name, acronym, city }) =>
    foldForSearch([name, acronym ?? '', city ?? ''].join(' ')).includes(wanted),
  );
};

export const institutionName = ({ name, acronym }: TrainingInstitution): string =>
  acronym ? `${name} (${acronym})` : name;

/** Finds the school where somebody has learned; closes with its code. */
export function InstitutionSearchSheet({ institutions }: { institutions: readonly TrainingInstitution[] }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [text, setText] = useState('');
  const unconfirmed = pickLocalized('source à confirmer', 'source to be confirmed');
  return (
    <DialogFrame isTall title={pickLocalized('Établissement de formation', 'Training institution')}>
      <SearchField
        startsFocused
        label={pickLocalized('Nom, sigle ou ville', 'Name, acronym or city')}
        value={text}
        onChange={setText}
      />
      <div>
        <Card>
          {findInstitutions(institutions, text).map((institution) => (
            <ListRow
              key={institution.code}
              title={institutionName(institution)}
              subtitle={[institution.city, institution.status !== 'OFFICIAL' && unconfirmed]
                .filter(Boolean)
                .join(' · ')}
              onPress={() => page.close(institution.code)}
            />
          ))}
          <ListRow
            leading={<IcRoundAddCircle />}
            title={pickLocalized(
              'Mon établissement ou ma formation ne figure pas dans la liste',
              'My institution or training is not listed',
            )}
            onPress={() => page.close(missingInstitution)}
          />
        </Card>
      </div>
    </DialogFrame>
  );
}
