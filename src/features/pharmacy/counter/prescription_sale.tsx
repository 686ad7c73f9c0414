import { useEffect, useRef, useState } from 'react';
import IcOutlineInventory from '~icons/ic/outline-inventory-2';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { OpenedPrescription, OpenedPrescriptionItem } from '../../../../contract/pharmacy/counter';
import type { RefusalCode } from '../../../../contract/refusal_code';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalText } from '../../../core/errors/refusal';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { PatientLine } from '../../../core/ui/facts/patient_line';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { Spinner } from '../../../core/ui/pages/spinner';
import { useWork } from '../../../core/ui/pages/use_work';
import { medicineTitle } from '../registry/medicine_words';
import { Dispensing, type DispensingOutcome } from './dispensing';
import { explainSale, LotChoiceDialog } from './lot_choice_dialog';
import { findLots } from './lots';
import { isLeft, openPrescriptionByToken } from './opened_prescription';
import styles from './prescription_sale.module.css';

const titleOf = ({ medication_name, strength, form }: OpenedPrescriptionItem): string =>
  medicineTitle(medication_name, strength, form);

interface PrescriptionSaleProps {
  organisationId: string;
  /** With which it was opened; the field may hold the next one by now. */
  token: string;
  prescription: OpenedPrescription;
  /** The lines that aren't ticked at first, although something is left of them. */
  leftOut: readonly string[];
  /** What is on the screen no longer holds. */
  onSold: (leftOut: readonly string[]) => void;
}

/** An opened prescription: what is left of it is taken from the stock or sold as it is. */
export function PrescriptionSale({
  organisationId,
  token,
  prescription,
  leftOut,
  onSold,
}: PrescriptionSaleProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const { isBusy: isConfirming, run } = useWork();
  const items = prescription.items ?? [];
  const [ticked, setTicked] = useState(() =>
    items
      .filter(isLeft)
      .map(({ item_id }) => item_id)
      .filter((id) => !leftOut.includes(id)),
  );
  /** The line that is being taken from the stock. Until it has ended nothing else is sold. */
  const [dispensed, setDispensed] = useState<string | null>(null);
  const isBusy = isConfirming || dispensed != null;
  /** Neither another prescription nor another page has taken its place. */
  const isSeen = useRef(false);
  useEffect(() => {
    isSeen.current = true;
    return () => {
      isSeen.current = false;
    };
  }, []);

  const tick = (id: string, isTicked: boolean) =>
    setTicked((ids) => (isTicked ? [...ids, id] : ids.filter((each) => each !== id)));
  const leaveOut = () => items.map(({ item_id }) => item_id).filter((id) => !ticked.includes(id));
  const tell = (failure: unknown) => showMessageSnack(text(explainSale(failure)));

  const tellSoldElsewhere = () =>
    showMessageSnack(
      pickLocalized(
        "Ce médicament vient d'être délivré ailleurs : vérifiez ce qui reste.",
        'This medicine has just been dispensed elsewhere: check what is left.',
      ),
    );

  async function dispensePrescriptionLines(item: OpenedPrescriptionItem) {
    setDispensed(item.item_id);
    try {
      const candidates = await findLots(organisationId, item.medication_name);
      if (!isSeen.current) return;
      if (candidates.length === 0) {
        showMessageSnack(
          pickLocalized(
            'Aucun lot valide en stock pour ce médicament.',
            'No valid lot in stock for this medicine.',
          ),
        );
        return;
      }
      const dispensing = new Dispensing(organisationId, token, item);
      const outcome = await pushView<DispensingOutcome>(
        <LotChoiceDialog item={item} candidates={candidates} dispensing={dispensing} />,
        'dialog',
      );
      if (outcome === 'RECORDED') {
        showMessageSnack(pickLocalized('Délivrance enregistrée.', 'Dispensing recorded.'));
      } else if (outcome === 'CHANGED') {
        tellSoldElsewhere();
      }
      // What the stock didn't hold isn't handed out with the next sale unless somebody says so.
      if (outcome || dispensing.hasFailed) onSold([...leaveOut(), item.item_id]);
    } catch (failure) {
      tell(failure);
    } finally {
      setDispensed(null);
    }
  }

  /** Whether as much is left of what was ticked as the screen says: that much is in the patient's hands. */
  function isLeftAsShown({ items: now }: OpenedPrescription): boolean {
    const leftOf = (list: OpenedPrescriptionItem[], id: string) =>
      list.find(({ item_id }) => item_id === id)?.remaining;
    return ticked.every((id) => leftOf(now ?? [], id) === leftOf(items, id));
  }

  async function confirmPrescriptionSale() {
    try {
      const opened = await openPrescriptionByToken(organisationId, token);
      // It has expired meanwhile, or the doctor has cancelled it: the page says so.
      if (opened.dispensable !== true) return onSold(leaveOut());
      if (!isLeftAsShown(opened)) {
        tellSoldElsewhere();
        return onSold(leaveOut());
      }
      await callAppRpc('confirm_prescription_sale', {
        p_token: token,
        p_org: organisationId,
        p_lines: ticked.map((item_id) => ({ item_id })),
      });
      showMessageSnack(
        pickLocalized(
          'Vente confirmée : le traitement du patient démarre et son médecin est prévenu.',
          "Sale confirmed: the patient's treatment starts and their doctor is notified.",
        ),
      );
      onSold(leaveOut());
    } catch (failure) {
      const isSoldElsewhere = refusalText(failure).includes('MORE_THAN_PRESCRIBED' satisfies RefusalCode);
      if (isSoldElsewhere) tellSoldElsewhere();
      else tell(failure);
      // Without an answer it may have arrived all the same, and after a refusal it may be over: only itself can tell.
      onSold(leaveOut());
    }
  }

  return (
    <>
      <PatientLine patient={prescription} />
      {prescription.status === 'VALID_TEST_SIGNATURE' && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="red">
          {pickLocalized(
            "Signature de TEST : ne pas délivrer en dehors d'un essai.",
            'TEST signature: do not dispense outside a trial.',
          )}
        </InfoNote>
      )}
      <CardColumns>
        {items.map((item) =>
          isLeft(item) ? (
            <Card key={item.item_id}>
              <div className={styles.line}>
                <CheckRow
                  label={<strong>{titleOf(item)}</strong>}
                  description={
                    <>
                      {item.dose_text ?? ''} ·{' '}
                      <strong>
                        {pickLocalized('reste à délivrer : ', 'left to dispense: ')}
                        {item.remaining}
                      </strong>
                    </>
                  }
                  checked={ticked.includes(item.item_id)}
                  disabled={isBusy}
                  onChange={(isTicked) => tick(item.item_id, isTicked)}
                />
                <WhatAbout value={titleOf(item)}>
                  <IconButton
                    label={pickLocalized('Délivrer depuis le stock (lot)', 'Dispense from stock (lot)')}
                    icon={dispensed === item.item_id ? <Spinner /> : <IcOutlineInventory />}
                    disabled={isBusy}
                    onPress={() => void dispensePrescriptionLines(item)}
                  />
                </WhatAbout>
              </div>
            </Card>
          ) : (
            <ListRow
              key={item.item_id}
              leading={<IcRoundCheckCircle />}
              tone="green"
              title={titleOf(item)}
              subtitle={pickLocalized('Déjà vendu', 'Already sold')}
            />
          ),
        )}
      </CardColumns>
      <p className={styles.note}>
        {pickLocalized(
          'Cochez les médicaments remis au patient, puis confirmez. Le paiement se fait à la pharmacie, hors application.',
          'Tick the medicines handed to the patient, then confirm. Payment is made at the pharmacy, outside the app.',
        )}
      </p>
      {items.some(isLeft) && (
        <BottomBar>
          <PrimaryButton
            label={`${pickLocalized('Confirmer la vente', 'Confirm sale')} (${ticked.length})`}
            busy={isConfirming}
            disabled={ticked.length === 0 || dispensed != null}
            onPress={() => void run(confirmPrescriptionSale)}
          />
        </BottomBar>
      )}
    </>
  );
}
