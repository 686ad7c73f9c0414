import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import type { MyShop, ShopCountsRow } from '../../../../contract/pharmacy/shop';
import { callAppRpc } from '../../../core/backend/backend';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOpen, pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { useNoScans } from '../../../core/ui/fields/scanner_typing';
import { SearchField } from '../../../core/ui/fields/search_field';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { openCataloguePicker } from '../registry/open_catalogue_picker';
import { myShopProvider, readShopAgain, type ShopFilter } from './shop';
import { ShopItemCard } from './shop_item_card';
import { ShopSaleDetailsDialog } from './shop_sale_details_dialog';
import { shopAvailabilities } from './shop_words';

const filters: { filter: ShopFilter; counted: keyof ShopCountsRow }[] = [
  { filter: 'ALL', counted: 'total' },
  { filter: 'AVAILABLE', counted: 'available' },
  { filter: 'TEMP_UNAVAILABLE', counted: 'temp_unavailable' },
  { filter: 'UNAVAILABLE', counted: 'unavailable' },
];

/** What a pharmacy sells; whoever manages it changes prices and availability here. */
export function PharmacyShopPage({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  // Boxes lie on the same counter, and their codes would pass for prices.
  useNoScans();
  const [typed, setTyped] = useState('');
  const [searched, setSearched] = useState('');
  const [filter, setFilter] = useState<ShopFilter>('ALL');
  const {
    data,
    error,
    isFetching,
    refetch: loadMyShop,
  } = useQuery(myShopProvider(organisationId, searched, filter));
  // What was read last stays until another answer has come.
  const [shop, setShop] = useState<MyShop | undefined>();
  if (data && data !== shop) setShop(data);

  const nameOf = (value: ShopFilter) =>
    value === 'ALL' ? pickLocalized('Tous', 'All') : shopAvailabilities.label(pickLocalized, value);
  const search = () => {
    if (typed.trim() === searched) void loadMyShop();
    else setSearched(typed.trim());
  };
  return (
    <SimplePage title={pickLocalized('Mon Shop', 'My Shop')} onRefresh={loadMyShop} wide>
      <SearchField
        label={pickLocalized('Rechercher dans mon Shop', 'Search my Shop')}
        value={typed}
        onChange={setTyped}
        onSearch={search}
        hasButton
        busy={isFetching && shop !== undefined}
      />
      <ChoiceChips
        label={pickLocalized('Disponibilité', 'Availability')}
        isLabelHidden
        options={filters.map(({ filter: value, counted }) => ({
          value,
          label: nameOf(value) + (shop ? ` (${shop.counts?.[counted] ?? 0})` : ''),
        }))}
        value={filter}
        onChange={setFilter}
        onAgain={() => void loadMyShop()}
      />
      <AsyncContent
        of={{ data: shop, error, isFetching, refetch: loadMyShop }}
        isEmpty={({ items }) => !items?.length}
        empty={pickLocalized(
          'Aucun produit. Ajoutez des médicaments depuis le catalogue central, puis indiquez votre prix et votre quantité.',
          'No product yet. Add medicines from the central catalogue, then set your price and quantity.',
        )}
      >
        {({ items, can_manage }) => (
          <CardColumns inRows>
            {items?.map((item) => (
              <ShopItemCard
                key={item.id}
                item={item}
                organisationId={organisationId}
                canManage={can_manage === true}
              />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      {shop?.can_manage === true && <AddMedicineButton organisationId={organisationId} />}
    </SimplePage>
  );
}

function AddMedicineButton({ organisationId }: { organisationId: string }) {
  const page = usePage();
  const holders = useQueryClient();
  const pickLocalized = usePickLocalized();
  const addShopProductFromCatalogue = async () => {
    const title = pickLocalized('Ajouter à mon Shop', 'Add to my Shop');
    const product = await openCataloguePicker({ title, choiceLabel: title });
    if (!product || !isPageOpen(page)) return;
    const isAdded = await pushView<true>(
      <ShopSaleDetailsDialog
        product={product}
        save={async (p) => {
          await callAppRpc('shop_add_from_catalog', { p_org: organisationId, p_catalog: product.id, p });
          readShopAgain(holders, organisationId);
        }}
      />,
      'dialog',
    );
    if (isAdded)
      showMessageSnack(pickLocalized('Produit ajouté à votre Shop.', 'Product added to your Shop.'));
  };
  return (
    <BottomBar>
      <PrimaryButton
        label={pickLocalized('Ajouter un médicament', 'Add a medicine')}
        icon={<IcRoundAdd />}
        onPress={() => void addShopProductFromCatalogue()}
      />
    </BottomBar>
  );
}
