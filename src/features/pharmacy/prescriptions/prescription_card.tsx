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
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { Card } from '../../../core/ui/lists/card';
import { Expandable } from '../../../core/ui/lists/expandable';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AiHelpButton } from '../../assistant/ai_help_button';
import { allergyWarning } from '../dose_words';
import { PurchaseHistoryPanel } from '../offers/purchase_history_panel';
import { prescriptionActivity } from '../offers/purchases';
import { SentOrderNote } from '../offers/sent_order_note';
import { medicineTitle } from '../registry/medicine_words';
import { FollowTreatmentDialog } from './follow_treatment_dialog';
import {
  isOver,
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
  const format = useFormat();
  const { status, version, tracking } = entry;
  // By both she tells it from the others.
  const title =
    [version.signed_at && format.date(version.signed_at), tracking?.prescriber_name]
      .filter(Boolean)
      .join(' · ') || pickLocalized('Ordonnance', 'Prescription');
  const stage = prescriptionStage(entry);
  const content = <Content entry={entry} patientName={patientName} isTracked={isTracked} />;
  if (isOver(entry)) {
    const end =
      stage === 'completed'
        ? stageMarks.label(pickLocalized, stage)
        : prescriptionStatuses.label(pickLocalized, status);
    return (
      <Card>
        <Expandable title={title} subtitle={[patientName, end].filter(Boolean).join(' · ')} holdsRows>
          {content}
        </Expandable>
      </Card>
    );
  }
  const canBeBought = isValid(entry);
  const mark = stageLabel(pickLocalized, stage, progressOf(entry).percent);
  // The mark says it already.
  const isSaid = mark && (canBeBought || status === 'DISPENSED');
  const standing = [
    !isSaid && prescriptionStatuses.label(pickLocalized, status),
    canBeBought && `${pickLocalized("Valable jusqu'au", 'Valid until')} ${format.date(version.valid_until)}`,
  ];
  return (
    <ItemCard
      title={title}
      subtitle={patientName && <strong className={styles.patient}>{patientName}</strong>}
    >
      <div className={styles.standing}>
        {mark && <StatusChip label={mark} tone={stageMarks.tone(stage)} icon={stageMarks.icon(stage)} />}
        <span>{standing.filter(Boolean).join(' · ')}</span>
      </div>
      {content}
    </ItemCard>
  );
}

function Content({ entry, patientName, isTracked }: PrescriptionCardProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { status, version, tracking } = entry;
  const { prescription_id: prescriptionId, qr_token: token } = version;
  const canBeBought = isValid(entry);
  const { isIncomplete } = progressOf(entry);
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
    <>
      {canBeBought && <AllergyNotes entry={entry} />}
      {/* At the counter she needs nothing else; a long prescription would hide it. */}
      {canBeBought && token && (
        <TonalButton
          icon={<IcRoundQrCode />}
          label={pickLocalized('Afficher le QR', 'Show QR')}
          onPress={() => void showPrescriptionQrDialog(token)}
        />
      )}
      {canBeBought && isIncomplete && <SentOrderNote prescriptionId={prescriptionId} />}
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
                pushView(<FollowTreatmentDialog {...{ line, treatments, patientName }} />, 'dialog')
              }
            />
          ))}
      <div className={styles.actions}>
        {canBeBought && (isIncomplete || !tracking) && (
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
      {(tracking || status !== 'SIGNED') && <PurchaseHistoryPanel prescriptionId={prescriptionId} />}
    </>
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
      leading={isBought ? <IcRoundCheckCircle className={styles.bought} /> : <IcRoundRadioButtonUnchecked />}
      title={medicineTitle(medication_name, strength, form)}
      subtitle={howToTake(pickLocalized, line)}
      trailing={tracked?.treatment && <IcRoundChevronRight aria-hidden="true" />}
      onPress={tracked?.treatment ? () => push(treatments) : undefined}
    />
  );
}
