import { useQueryClient } from '@tanstack/react-query';
import IcRoundAddAlarm from '~icons/ic/round-add-alarm';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundLocalPharmacy from '~icons/ic/round-local-pharmacy';
import IcRoundQrCode from '~icons/ic/round-qr-code-2';
import IcRoundRadioButtonUnchecked from '~icons/ic/round-radio-button-unchecked';
import { locationAbout } from '../../../core/account/patient_location';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { push, pushView } from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AiHelpButton } from '../../assistant/ai_help_button';
import { PurchaseHistoryPanel } from '../offers/purchase_history_panel';
import { prescriptionActivity } from '../offers/purchases';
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
} from './my_prescriptions';
import styles from './prescription_card.module.css';
import { PrescriptionQrDialog } from './prescription_qr_dialog';
import { howToTake, prescriptionStatuses, stageLabel, stageMarks } from './prescription_words';

const pharmacyOffers = lazyPage(
  async () => (await import('../offers/pharmacy_offers_page')).PharmacyOffersPage,
);

interface PrescriptionCardProps {
  entry: MyPrescriptionEntry;
  /** Whose prescription it is, when it isn't the reader's own. */
  patientName?: string;
  /** It is known what was bought and which treatments have begun. */
  isTracked: boolean;
}

/** One prescription: how far she is with it, what it names, and what she can do next. */
export function PrescriptionCard({ entry, patientName, isTracked }: PrescriptionCardProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const format = useFormat();
  const { status, version, tracking } = entry;
  const { prescription_id: prescriptionId, qr_token: token } = version;
  const canBeBought = isValid(entry);
  const stage = prescriptionStage(entry);
  const { total, bought, percent, stillToBuy } = progressOf(entry);
  const lines = linesOf(entry);
  const mark = stageLabel(pickLocalized, stage, percent);
  const treatments: PageLocation =
    patientName && entry.patientId
      ? locationAbout('/medications', entry.patientId, patientName)
      : '/medications';
  const until = pickLocalized("Valable jusqu'au", 'Valid until');

  async function showPrescriptionQrDialog(code: string) {
    await pushView(<PrescriptionQrDialog token={code} />, 'dialog');
    // Whoever has shown it at a counter has bought something since.
    void holders.invalidateQueries(myPrescriptionsProvider);
    void holders.invalidateQueries(prescriptionActivity);
  }

  return (
    <Card>
      {patientName && <strong>{patientName}</strong>}
      {mark && (
        <div className={styles.ends}>
          <StatusChip label={mark} tone={stageMarks.tone(stage)} icon={stageMarks.icon(stage)} />
          {tracking?.prescriber_name && <span className={styles.prescriber}>{tracking.prescriber_name}</span>}
        </div>
      )}
      {tracking && total > 0 && (
        <div className={styles.progress} style={toneStyle(stageMarks.tone(stage))}>
          <progress aria-hidden="true" max={total} value={bought} />
          <p>
            {pickLocalized(
              `${countedInFrench(bought, 'médicament acheté', 'médicaments achetés')} sur ${total}`,
              `${bought} of ${countedInEnglish(total, 'medicine')} bought`,
            )}
          </p>
          {bought > 0 && stillToBuy.length > 0 && (
            <p className={styles.missing}>
              {pickLocalized('Reste à acheter : ', 'Still to buy: ')}
              {stillToBuy.join(', ')}
            </p>
          )}
        </div>
      )}
      <div className={styles.ends}>
        <span>
          {canBeBought && status === 'SIGNED'
            ? `${until} ${format.date(version.valid_until)}`
            : prescriptionStatuses.label(pickLocalized, status)}
        </span>
        {/* At the counter she needs nothing else; a long prescription would hide it. */}
        {canBeBought && token && (
          <TonalButton
            icon={<IcRoundQrCode />}
            label={pickLocalized('Afficher le QR', 'Show QR')}
            onPress={() => void showPrescriptionQrDialog(token)}
          />
        )}
      </div>
      {lines.map((line) => (
        <Line key={line.id} line={line} treatments={treatments} />
      ))}
      {canBeBought &&
        isTracked &&
        lines
          .filter(({ tracked }) => !tracked?.treatment && tracked?.bought !== false)
          .map((line) => (
            <TonalButton
              key={line.id}
              icon={<IcRoundAddAlarm />}
              label={`${pickLocalized('Suivre la cure : ', 'Follow treatment: ')}${line.medication_name}`}
              onPress={() =>
                pushView(<FollowTreatmentDialog line={line} treatments={treatments} />, 'dialog')
              }
            />
          ))}
      <div className={styles.actions}>
        {canBeBought && (stillToBuy.length > 0 || !tracking) && (
          <OutlinedButton
            icon={<IcRoundLocalPharmacy />}
            label={pickLocalized('Trouver en pharmacie', 'Find in a pharmacy')}
            onPress={() => pushView(pharmacyOffers({ prescriptionId }))}
          />
        )}
        <AiHelpButton
          task="PRESCRIPTION_EXPLANATION"
          patientId={entry.patientId ?? undefined}
          fallbackInput={prescriptionId}
          label={pickLocalized('Expliquer', 'Explain')}
        />
      </div>
      {/* Also when nothing was bought yet: here she learns what has become of her first order. */}
      {(tracking || status !== 'SIGNED') && (
        <PurchaseHistoryPanel
          prescriptionId={prescriptionId}
          tellsOrder={canBeBought && stillToBuy.length > 0}
        />
      )}
    </Card>
  );
}

function Line({ line, treatments }: { line: PrescriptionLine; treatments: PageLocation }) {
  const pickLocalized = usePickLocalized();
  const { medication_name, strength, form, tracked } = line;
  const isBought = tracked?.bought === true;
  return (
    <ListRow
      leading={isBought ? <IcRoundCheckCircle className={styles.bought} /> : <IcRoundRadioButtonUnchecked />}
      title={medicineTitle(medication_name, strength, form)}
      subtitle={howToTake(pickLocalized, line)}
      onPress={tracked?.treatment ? () => push(treatments) : undefined}
    />
  );
}
