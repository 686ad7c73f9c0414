import { useQueryClient } from '@tanstack/react-query';
import IcRoundDeleteOutline from '~icons/ic/round-delete-outline';
import IcRoundDescription from '~icons/ic/round-description';
import IcRoundEdit from '~icons/ic/round-edit';
import IcRoundMoreVert from '~icons/ic/round-more-vert';
import type { ShopItem } from '../../../../contract/pharmacy/shop';
import { callAppRpc } from '../../../core/backend/backend';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { ItemCard } from '../../../core/ui/lists/item_card';
import type { PageAction } from '../../../core/ui/pages/bar_button';
import { openMenu } from '../../../core/ui/pages/menu_sheet';
import { myShopProvider, readShopAgain } from './shop';
import styles from './shop_item_card.module.css';
import { ShopSaleDetailsDialog } from './shop_sale_details_dialog';
import { formatShopPrice, shopAvailabilities, shopItemDetails } from './shop_words';

const productSheet = lazyPage(async () => (await import('../registry/product_sheet_page')).ProductSheetPage);

interface ShopItemCardProps {
  item: ShopItem;
  organisationId: string;
  canManage: boolean;
}

export function ShopItemCard({ item, organisationId, canManage }: ShopItemCardProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const stock = labelled(pickLocalized, 'Stock', format.quantity(item.stock ?? 0));
  // No patient finds it any more, whatever the pharmacy has declared.
  const isSoldOut = item.availability === 'AVAILABLE' && item.stock === 0;
  const batches = item.has_lots ? ` (${pickLocalized('lots', 'batches')})` : '';
  return (
    <ItemCard
      title={item.name}
      subtitle={shopItemDetails(item)}
      action={canManage && <ShopItemMenu item={item} organisationId={organisationId} />}
    >
      <p className={styles.facts}>
        <strong>{formatShopPrice(item.unit_price_minor, item.currency)}</strong>
        <span>{stock + batches}</span>
        <strong className={styles.toned} style={toneStyle(shopAvailabilities.tone(item.availability))}>
          {shopAvailabilities.label(pickLocalized, item.availability)}
        </strong>
        {isSoldOut && (
          <strong className={styles.toned} style={toneStyle('red')}>
            {pickLocalized('Épuisé', 'Sold out')}
          </strong>
        )}
        {item.location && <span>{`📍 ${item.location}`}</span>}
        {item.catalog_id == null && (
          <span className={styles.toned} style={toneStyle('orange')}>
            {pickLocalized('Hors catalogue', 'Not in catalogue')}
          </span>
        )}
      </p>
    </ItemCard>
  );
}

function ShopItemMenu({ item, organisationId }: Omit<ShopItemCardProps, 'canManage'>) {
  const holders = useQueryClient();
  const pickLocalized = usePickLocalized();
  const product = item.catalog ?? { ...item, brand_name: item.name, route: null };

  const editShopItem = () =>
    void pushView(
      <ShopSaleDetailsDialog
        product={product}
        current={item}
        readNow={async () =>
          (await holders.fetchQuery(myShopProvider(organisationId, '', 'ALL')))?.items?.find(
            ({ id }) => id === item.id,
          )
        }
        save={async (p) => {
          await callAppRpc('shop_update_item', { p_product: item.id, p });
          readShopAgain(holders, organisationId);
        }}
      />,
      'dialog',
    );
  const removeShopItem = () =>
    void confirmAction({
      title: pickLocalized('Retirer de mon Shop ?', 'Remove from my Shop?'),
      about: item.name,
      text: pickLocalized(
        "Le produit n'apparaîtra plus dans votre Shop. Il reste dans le catalogue central et dans votre historique.",
        'The product will no longer appear in your Shop. It stays in the central catalogue and your history.',
      ),
      confirmLabel: pickLocalized('Retirer', 'Remove'),
      act: async () => {
        await callAppRpc('shop_remove_item', { p_product: item.id });
        readShopAgain(holders, organisationId);
      },
    });

  const { catalog_id: catalogId } = item;
  const sheet: PageAction[] = catalogId
    ? [
        {
          label: pickLocalized('Voir la fiche', 'View sheet'),
          icon: <IcRoundDescription />,
          onPress: () => void pushView(productSheet({ productId: catalogId })),
        },
      ]
    : [];
  const entries: PageAction[] = [
    {
      label: pickLocalized('Modifier prix, quantité, disponibilité', 'Edit price, quantity, availability'),
      icon: <IcRoundEdit />,
      onPress: editShopItem,
    },
    ...sheet,
    {
      label: pickLocalized('Retirer de mon Shop', 'Remove from my Shop'),
      icon: <IcRoundDeleteOutline />,
      onPress: removeShopItem,
    },
  ];
  return (
    <IconButton
      label={labelled(pickLocalized, ['Modifier', 'Change'], item.name)}
      icon={<IcRoundMoreVert />}
      onPress={() => void openMenu(entries)}
    />
  );
}
