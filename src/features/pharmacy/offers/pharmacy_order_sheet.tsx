import { useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import IcRoundDeliveryDining from '~icons/ic/round-delivery-dining';
import IcRoundStorefront from '~icons/ic/round-storefront';
import type { PharmacyOfferRow } from '../../../../contract/pharmacy/my_prescriptions';
import { shortestNote } from '../../../../contract/written_texts';
import { listOf, toggled } from '../../../core/form/answer_list';
import { given } from '../../../core/form/answers';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { explainOrder, orderFromPharmacy, totalOf } from './pharmacy_offers';
import styles from './pharmacy_order_sheet.module.css';
import { useOfferAmount } from './use_offer_amount';

const modeQuestion = [
  {
    kind: 'select',
    name: 'mode',
    label: ['Comment vous la recevez', 'How you get it'],
    look: 'segments',
    options: { PICKUP: ['Je passe récupérer', 'I will pick up'], DELIVERY: ['Livraison', 'Delivery'] },
    icons: { PICKUP: <IcRoundStorefront />, DELIVERY: <IcRoundDeliveryDining /> },
    assumed: 'PICKUP',
  },
] as const satisfies Questions;

const isDelivered = given(modeQuestion, ({ mode }) => mode === 'DELIVERY');

const availableIn = ({ items }: PharmacyOfferRow) => items.filter(({ available }) => available === true);

const questionsAbout = (offer: PharmacyOfferRow, warnings: ReactNode) =>
  [
    {
      kind: 'own',
      name: 'items',
      read: (ids) => listOf(ids).filter((id) => availableIn(offer).some(({ item_id }) => item_id === id)),
      view: <OrderedItems offer={offer} warnings={warnings} />,
    },
    ...modeQuestion,
    {
      kind: 'text',
      name: 'address',
      label: ['Adresse de livraison', 'Delivery address'],
      autoComplete: 'street-address',
      required: true,
      when: isDelivered,
    },
    {
      kind: 'phone',
      name: 'phone',
      label: ['Téléphone à appeler', 'Phone to call'],
      invalid: ['Numéro invalide : 9 chiffres après +243.', 'Invalid number: 9 digits after +243.'],
      when: isDelivered,
    },
    {
      kind: 'note',
      text: [
        'Le paiement se fait à la pharmacie (ou à la livraison).',
        'Payment is made at the pharmacy (or on delivery).',
      ],
    },
  ] as const satisfies Questions;

interface PharmacyOrderSheetProps {
  prescriptionId: string;
  /** Whose prescription it is, when it isn't the reader's own. */
  patientName?: string;
  offer: PharmacyOfferRow;
  /** Where it was searched. */
  searchZone: string | null;
  /** What speaks against a medicine. */
  warnings: ReactNode;
}

/** What she orders from one pharmacy, and how it comes to her. */
export function PharmacyOrderSheet(props: PharmacyOrderSheetProps) {
  const { prescriptionId, patientName, offer, searchZone, warnings } = props;
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [send] = useState(() => orderFromPharmacy(holders, offer));
  return (
    <FormDialog
      name="pharmacy order"
      about={`${prescriptionId} ${offer.org_id}`}
      title={offer.name}
      subject={patientName}
      saveLabel={pickLocalized('Envoyer la commande', 'Send the order')}
      questions={questionsAbout(offer, warnings)}
      start={{ items: availableIn(offer).map(({ item_id }) => item_id) }}
      isReady={({ items, mode, address }) =>
        items.length > 0 && (mode === 'PICKUP' || address.length >= shortestNote)
      }
      explain={explainOrder}
      save={async ({ items, mode, address, phone }) => {
        await send({
          p_prescription: prescriptionId,
          p_org: offer.org_id,
          p_items: items,
          p_delivery_mode: mode,
          p_zone: searchZone,
          p_address: address || null,
          p_phone: phone || null,
        });
        showMessageSnack(
          pickLocalized(
            'Commande envoyée : la pharmacie vous répondra.',
            'Order sent: the pharmacy will answer you.',
          ),
        );
      }}
    />
  );
}

function OrderedItems({ offer, warnings }: Pick<PharmacyOrderSheetProps, 'offer' | 'warnings'>) {
  const format = useFormat();
  const amount = useOfferAmount(offer);
  const { value, change } = useFormField('items');
  const chosen = listOf(value);
  const items = availableIn(offer);
  return (
    <>
      {warnings}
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
          checked={chosen.includes(item.item_id)}
          onChange={() => change(toggled(chosen, item.item_id))}
        />
      ))}
      <strong className={styles.total}>
        {'Total\u00a0: '}
        {amount(totalOf(offer, chosen))}
      </strong>
    </>
  );
}
