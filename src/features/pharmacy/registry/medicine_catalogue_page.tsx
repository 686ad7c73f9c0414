import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundAddCircleOutline from '~icons/ic/round-add-circle-outline';
import type { MedicineRow } from '../../../../contract/pharmacy/registry';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { MultiChoiceChips } from '../../../core/ui/fields/multi_choice_chips';
import { SearchField } from '../../../core/ui/fields/search_field';
import { SelectField } from '../../../core/ui/fields/select_field';
import { useSearch } from '../../../core/ui/fields/use_search';
import { RowColumns } from '../../../core/ui/lists/row_columns';
import { SearchResults } from '../../../core/ui/lists/search_results';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { CatalogueAdditionDialog } from './catalogue_addition_dialog';
import styles from './medicine_catalogue_page.module.css';
import { medicineFormsProvider, searchMedicines } from './medicine_registry';
import { ProductRow } from './product_row';
import { ProductSheetPage } from './product_sheet_page';

interface MedicineCataloguePageProps {
  title?: string;
  /** What the button on a product's sheet says; the page then closes with the product. */
  choiceLabel: string;
}

const anyForm = 'ANY';

export function MedicineCataloguePage({ title, choiceLabel }: MedicineCataloguePageProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [onlyValid, setOnlyValid] = useState(false);
  const [form, setForm] = useState<string | null>(null);
  const { data: forms = [] } = useQuery(medicineFormsProvider);
  const search = useSearch({
    searchFor: (text) => searchMedicines(text, { form, onlyValid }),
    pause: 300,
    fewestLetters: 2,
    isEmpty: ({ items }) => !items?.length,
  });
  const found = search.isOpen ? search.results.data : undefined;

  async function open(product: MedicineRow) {
    const sheet = <ProductSheetPage productId={product.id} choiceLabel={choiceLabel} />;
    if (await pushView<true>(sheet)) page.close(product);
  }

  const requestCatalogueAddition = () =>
    pushView(<CatalogueAdditionDialog searched={search.field.value.trim()} />, 'dialog');

  return (
    <SimplePage title={title || pickLocalized('Catalogue des médicaments', 'Medicines catalogue')} wide>
      <SearchField
        {...search.field}
        startsFocused
        isLabelShown
        label={pickLocalized(
          'Nom commercial, DCI, dosage, forme, n° AMM…',
          'Brand, INN, strength, form, licence no.…',
        )}
      />
      <div className={styles.filters}>
        <MultiChoiceChips
          isLabelHidden
          label={pickLocalized('Filtres', 'Filters')}
          options={[
            {
              value: 'VALID',
              label: pickLocalized('AMM valide seulement', 'Valid authorisation only'),
            },
          ]}
          values={onlyValid ? ['VALID'] : []}
          onChange={(chosen) => setOnlyValid(chosen.length > 0)}
        />
        <SelectField
          isLabelHidden
          label={pickLocalized('Forme', 'Form')}
          options={[
            { value: anyForm, label: pickLocalized('Toutes les formes', 'All forms') },
            ...forms.map((each) => ({ value: each, label: each })),
          ]}
          value={form ?? anyForm}
          onChange={(chosen) => setForm(chosen === anyForm ? null : chosen)}
        />
      </div>
      <p className={styles.count} role="status">
        {found && `${found.total} ${pickLocalized('résultat(s)', 'result(s)')}`}
      </p>
      <SearchResults
        of={search}
        intro={
          <p>
            {pickLocalized(
              "Commencez à saisir le nom : les produits correspondants s'affichent avec leur DCI, dosage, forme et présentation. Choisissez la présentation exacte.",
              'Start typing: matching products appear with INN, strength, form and pack. Choose the exact presentation.',
            )}
          </p>
        }
        empty={
          <>
            <p>{found?.hint}</p>
            <TonalButton
              label={pickLocalized("Demander l'ajout de ce produit", 'Request this product to be added')}
              icon={<IcRoundAddCircleOutline />}
              onPress={requestCatalogueAddition}
            />
          </>
        }
      >
        {({ items }) => (
          <RowColumns>
            {items?.map((product) => (
              <ProductRow key={product.id} product={product} onPress={() => open(product)} />
            ))}
          </RowColumns>
        )}
      </SearchResults>
    </SimplePage>
  );
}
