import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundDeliveryDining from '~icons/ic/round-delivery-dining';
import IcRoundStorefront from '~icons/ic/round-storefront';
import type { DeliveryMode, PharmacyOfferRow } from '../../../../contract/pharmacy/my_prescriptions';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { toDrcInternationalPhone } from '../../../core/text/phone_number';
import { useFormat } from '../../../core/text/use_format';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { PhoneField } from '../../../core/ui/fields/phone_field';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { TextField } from '../../../core/ui/fields/text_field';
import { explainOrder, orderFromPharmacy } from './pharmacy_offers';
import { useOfferAmount } from './use_offer_amount';

const shortestAddress = 3;

interface PharmacyOrderSheetProps {
  prescriptionId: string;
  offer: PharmacyOfferRow;
  /** Where it was searched. */
  searchZone: string | null;
}

/** What she orders from one pharmacy, and how it comes to her. */
export function PharmacyOrderSheet({ prescriptionId, offer, searchZone }: PharmacyOrderSheetProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const amount = useOfferAmount(offer);
  const holders = useQueryClient();
  const [send] = useState(() => orderFromPharmacy(holders, offer));
  const items = offer.items.filter(({ available }) => available === true);
  const [selection, setSelection] = useState(() => items.map(({ item_id }) => item_id));
  const [deliveryMode, setDeliveryMode] = useState<DeliveryMode>('PICKUP');
  const [typedAddress, setAddress] = useState('');
  const [phone, setPhone] = useState('');
  const [isPhoneWrong, setPhoneWrong] = useState(false);

  const address = typedAddress.trim();
  const isDelivery = deliveryMode === 'DELIVERY';
  const total = items
    .filter(({ item_id }) => selection.includes(item_id))
    .reduce((sum, { line_total_minor }) => sum + (line_total_minor ?? 0), 0);

  const check = () => {
    const isWrong = isDelivery && phone !== '' && toDrcInternationalPhone(phone) === null;
    setPhoneWrong(isWrong);
    return !isWrong;
  };

  async function order() {
    await send({
      p_prescription: prescriptionId,
      p_org: offer.org_id,
      p_items: selection,
      p_delivery_mode: deliveryMode,
      p_zone: searchZone,
      p_address: isDelivery ? address : null,
      p_phone: toDrcInternationalPhone(phone),
    });
    showMessageSnack(
      pickLocalized(
        'Commande envoyée : la pharmacie vous répondra.',
        'Order sent: the pharmacy will answer you.',
      ),
    );
  }

  return (
    <SavingDialog
      title={offer.name}
      saveLabel={pickLocalized('Envoyer la commande', 'Send the order')}
      disabled={selection.length === 0 || (isDelivery && address.length < shortestAddress)}
      check={check}
      explain={explainOrder}
      save={order}
    >
      {items.map((item) => (
        <CheckRow
          key={item.item_id}
          label={item.product_name ?? item.name}
          description={
            <>
              {format.quantity(item.quantity)} × {amount(item.unit_price_minor)} ={' '}
              <b>{amount(item.line_total_minor)}</b>
            </>
          }
          checked={selection.includes(item.item_id)}
          onChange={(isTicked) => {
            const others = selection.filter((id) => id !== item.item_id);
            setSelection(isTicked ? [...others, item.item_id] : others);
          }}
        />
      ))}
      <strong>
        {pickLocalized('Total : ', 'Total: ')}
        {amount(total)}
      </strong>
      <SegmentedChoice<DeliveryMode>
        label={pickLocalized('Comment vous la recevez', 'How you get it')}
        options={[
          {
            value: 'PICKUP',
            label: pickLocalized('Je passe récupérer', 'I will pick up'),
            icon: <IcRoundStorefront />,
          },
          {
            value: 'DELIVERY',
            label: pickLocalized('Livraison', 'Delivery'),
            icon: <IcRoundDeliveryDining />,
          },
        ]}
        value={deliveryMode}
        onChange={setDeliveryMode}
      />
      {isDelivery && (
        <>
          <TextField
            label={pickLocalized('Adresse de livraison', 'Delivery address')}
            autoComplete="street-address"
            required
            value={typedAddress}
            onChange={setAddress}
          />
          <PhoneField
            label={pickLocalized('Téléphone à appeler', 'Phone to call')}
            value={phone}
            error={
              isPhoneWrong
                ? pickLocalized(
                    'Numéro invalide : 9 chiffres après +243.',
                    'Invalid number: 9 digits after +243.',
                  )
                : null
            }
            onChange={setPhone}
          />
        </>
      )}
      <p>
        {pickLocalized(
          'Le paiement se fait à la pharmacie (ou à la livraison).',
          'Payment is made at the pharmacy (or on delivery).',
        )}
      </p>
    </SavingDialog>
  );
}
