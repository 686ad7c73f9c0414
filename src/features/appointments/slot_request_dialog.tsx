import type { ConsultationMode } from '../../../contract/appointments';
import { readAnswers } from '../../core/form/answers';
import { FormMapProvider } from '../../core/form/form_field';
import type { Questions } from '../../core/form/form_item';
import { FormItems } from '../../core/form/form_items';
import type { FormMap } from '../../core/form/form_map';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { SavingFrame } from '../../core/ui/dialogs/saving_frame';
import { consultationModeLabel } from '../teleconsultation/consultation_modes';
import { zoneAtPractice } from './appointments';
import styles from './slot_choice.module.css';

export interface ChosenSlot {
  doctorId: string;
  doctorName: string;
  startsAt: Date;
  mode: ConsultationMode;
}

const questions = [
  { kind: 'text', name: 'reason', label: ['Motif (facultatif)', 'Reason (optional)'], most: 300 },
] as const satisfies Questions;

interface SlotRequestDialogProps {
  slot: ChosenSlot;
  /** The child for whom it is. */
  childName: string | undefined;
  /** Holds the reason, so that she needn't type it again for another slot. */
  form: FormMap;
  /** The dialog closes with its answer, or with true where there is none. */
  send: (reason: string | null) => Promise<unknown>;
}

/** Shows once more what is asked for, and sends it. */
export function SlotRequestDialog({ slot, childName, form, send }: SlotRequestDialogProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { doctorName, startsAt, mode } = slot;
  return (
    <SavingFrame
      title={pickLocalized('Confirmer la demande', 'Confirm the request')}
      saveLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      save={() => send(readAnswers(questions, form.values()).reason || null)}
    >
      <p>
        <strong>{doctorName}</strong>
      </p>
      {childName && <p>{pickLocalized(`Pour ${childName}`, `For ${childName}`)}</p>}
      <p>{`${format.dayTitle(startsAt)} · ${format.time(startsAt)}${zoneAtPractice(format, mode, startsAt)}`}</p>
      <p>{consultationModeLabel(pickLocalized, mode)}</p>
      <FormMapProvider form={form}>
        <FormItems items={questions} />
      </FormMapProvider>
      <p className={styles.note}>
        {pickLocalized(
          'Le médecin confirmera ou proposera une autre date.',
          'The doctor will confirm or suggest another date.',
        )}
      </p>
    </SavingFrame>
  );
}
