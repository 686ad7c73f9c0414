import { useStore } from 'zustand';
import type { ConsultationMode } from '../../../contract/appointments';
import type { FormMap } from '../../core/form/form_map';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { SavingFrame } from '../../core/ui/dialogs/saving_frame';
import { TextField } from '../../core/ui/fields/text_field';
import { consultationModeLabel } from './appointments';
import styles from './slot_choice.module.css';

export interface ChosenSlot {
  doctorId: string;
  doctorName: string;
  startsAt: Date;
  mode: ConsultationMode;
}

interface SlotRequestDialogProps {
  slot: ChosenSlot;
  /** Holds the reason, so that she needn't type it again for another slot. */
  form: FormMap;
  send: (reason: string | null) => Promise<unknown>;
}

/** Shows once more what is asked for, and sends it; closes with true once that has been done. */
export function SlotRequestDialog({ slot, form, send }: SlotRequestDialogProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const reason = String(useStore(form.state, ({ values }) => values.reason) ?? '');
  const { doctorName, startsAt, mode } = slot;
  return (
    <SavingFrame
      title={pickLocalized('Confirmer la demande', 'Confirm the request')}
      saveLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      save={async () => {
        await send(reason.trim() || null);
        return true;
      }}
    >
      <p>
        <strong>{doctorName}</strong>
      </p>
      <p>{`${format.dayTitle(startsAt)} · ${format.time(startsAt)}`}</p>
      <p>{consultationModeLabel(pickLocalized, mode)}</p>
      <TextField
        label={pickLocalized('Motif (facultatif)', 'Reason (optional)')}
        maxLength={300}
        value={reason}
        onChange={(text) => form.change({ reason: text })}
      />
      <p className={styles.note}>
        {pickLocalized(
          'Le médecin confirmera ou proposera une autre date.',
          'The doctor will confirm or suggest another date.',
        )}
      </p>
    </SavingFrame>
  );
}
