import { useQueryClient } from '@tanstack/react-query';
import IcRoundAddAlarm from '~icons/ic/round-add-alarm';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundLocalPharmacy from '~icons/ic/round-local-pharmacy';
import IcRoundQrCode from '~icons/ic/round-qr-code-2';
import IcRoundRadioButtonUnchecked from '~icons/ic/round-radio-button-unchecked';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { locationAbout } from '../../../core/account/patient_location';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { push, pushView } from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AiHelpButton } from '../../assistant/ai_help_button';
import { allergyWarning } from '../dose_words';
import { PurchaseHistoryPanel } from '../offers/purchase_history_panel';
import { prescriptionActivity } from '../offers/purchases';
import { SentOrderNote } from '../offers/sent_order_note';
import { medicineTitle } from '../registry/medicine_words';
import { FollowTreatmentDialog } from './follow_treatment_dialog';
import {
  isValid,
  linesOf,
  type MyPrescriptionEntry,
  myPrescriptionsProvider,
  type PrescriptionLine,
  prescriptionStage,
  progressOf,
  unsafeLines,
} from './my_prescriptions';
import styles from './prescription_card.module.css';
import { PrescriptionQrDialog } from './prescription_qr_dialog';
import { howToTake, stageLabel, stageMarks, standingOf } from './prescription_words';

const pharmacyOffers = lazyPage(
  async () => (await import('../offers/pharmacy_offers_page')).PharmacyOffersPage,
);

interface PrescriptionCardProps {
  entry: MyPrescriptionEntry;
  /** Whose prescription it is, when it isn't the reader's own. */
  patientName?: string;
}

/** One prescription: how far she is with it, what it names, and what she can do next. */
export function PrescriptionCard({ entry, patientName }: PrescriptionCardProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const { status, version, tracking } = entry;
  const { prescription_id: prescriptionId, qr_token: token } = version;
  const canBeBought = isValid(entry);
  const { bought, stillToBuy } = progressOf(entry);
  const lines = linesOf(entry);
  const treatments: PageLocation =
    patientName && entry.patientId
      ? locationAbout('/medications', entry.patientId, patientName)
      : '/medications';

  async function showPrescriptionQrDialog(code: string) {
    const dialog = (
      <PrescriptionQrDialog token={code} patientName={patientName}>
        <AllergyNotes entry={entry} />
      </PrescriptionQrDialog>
    );
    await pushView(dialog, 'dialog');
    // Whoever has shown it at a counter has bought something since.
    void holders.invalidateQueries(myPrescriptionsProvider);
    void holders.invalidateQueries(prescriptionActivity);
  }

  return (
    <Card>
      {patientName && <strong>{patientName}</strong>}
      {canBeBought && <AllergyNotes entry={entry} />}
      {canBeBought && stillToBuy.length > 0 && <SentOrderNote prescriptionId={prescriptionId} />}
      <Progress entry={entry} />
      <p>{standingOf(pickLocalized, format, entry)}</p>
      {lines.map((line) => (
        <Line key={line.id} line={line} treatments={treatments} />
      ))}
      {canBeBought &&
        lines
          .filter(({ tracked }) => !tracked?.treatment && tracked?.bought !== false)
          .map((line) => (
            <TonalButton
              key={line.id}
              icon={<IcRoundAddAlarm />}
              label={`${pickLocalized('Suivre la cure : ', 'Follow treatment: ')}${line.medication_name}`}
              onPress={() =>
                pushView(<FollowTreatmentDialog {...{ line, treatments, patientName }} />, 'dialog')
              }
            />
          ))}
      <WhatAbout value={lines.map(({ medication_name }) => medication_name).join(', ')}>
        <div className={styles.actions}>
          {canBeBought && (stillToBuy.length > 0 || !tracking) && (
            <OutlinedButton
              icon={<IcRoundLocalPharmacy />}
              label={pickLocalized('Trouver en pharmacie', 'Find in a pharmacy')}
              onPress={() =>
                pushView(
                  pharmacyOffers({ prescriptionId, patientName, warnings: <AllergyNotes entry={entry} /> }),
                )
              }
            />
          )}
          <AiHelpButton
            task="PRESCRIPTION_EXPLANATION"
            patientId={entry.patientId ?? undefined}
            fallbackInput={prescriptionId}
            label={pickLocalized('Expliquer', 'Explain')}
          />
        </div>
        {(bought > 0 || status !== 'SIGNED') && <PurchaseHistoryPanel prescriptionId={prescriptionId} />}
        {canBeBought && token && (
          <div className={styles.code}>
            <TonalButton
              icon={<IcRoundQrCode />}
              label={pickLocalized('Afficher le QR', 'Show QR')}
              onPress={() => void showPrescriptionQrDialog(token)}
            />
          </div>
        )}
      </WhatAbout>
    </Card>
  );
}

/** What was bought of it, and what is missing. */
function Progress({ entry }: { entry: MyPrescriptionEntry }) {
  const pickLocalized = usePickLocalized();
  const { tracking } = entry;
  const stage = prescriptionStage(entry);
  const { total, bought, percent, stillToBuy } = progressOf(entry);
  const label = stageLabel(pickLocalized, stage, percent);
  return (
    <div className={styles.progress} style={toneStyle(stageMarks.tone(stage))}>
      {label && (
        <p className={styles.stage}>
          {stageMarks.icon(stage)}
          <strong>{label}</strong>
          {tracking?.prescriber_name && <span>{tracking.prescriber_name}</span>}
        </p>
      )}
      {tracking && total > 0 && (
        <>
          <progress max={total} value={bought} aria-hidden="true" />
          <p>
            {pickLocalized(
              `${bought} médicament(s) acheté(s) sur ${total}`,
              `${bought} of ${total} medicine(s) bought`,
            )}
          </p>
          {bought > 0 && stillToBuy.length > 0 && (
            <p className={styles.missing} style={toneStyle('orange')}>
              {pickLocalized('Reste à acheter : ', 'Still to buy: ')}
              {stillToBuy.join(', ')}
            </p>
          )}
        </>
      )}
    </div>
  );
}

/** What speaks against a medicine, before it is paid for; the pharmacist reads it beside the code. */
function AllergyNotes({ entry }: { entry: MyPrescriptionEntry }) {
  const text = useWording();
  return unsafeLines(entry).map(({ medicine, allergies }) => (
    <InfoNote key={medicine} icon={<IcRoundWarningAmber />} tone="red">
      <strong>{medicine}</strong>
      <br />
      {text(allergyWarning(allergies))}
    </InfoNote>
  ));
}

function Line({ line, treatments }: { line: PrescriptionLine; treatments: PageLocation }) {
  const pickLocalized = usePickLocalized();
  const { medication_name, strength, form, tracked } = line;
  const isBought = tracked?.bought === true;
  return (
    <ListRow
      leading={
        isBought ? (
          <IcRoundCheckCircle
            className={styles.bought}
            role="img"
            aria-label={pickLocalized('Acheté', 'Bought')}
          />
        ) : (
          <IcRoundRadioButtonUnchecked />
        )
      }
      title={medicineTitle(medication_name, strength, form)}
      subtitle={howToTake(pickLocalized, line)}
      trailing={tracked?.treatment && <IcRoundChevronRight aria-hidden="true" />}
      onPress={tracked?.treatment ? () => push(treatments) : undefined}
    />
  );
}
