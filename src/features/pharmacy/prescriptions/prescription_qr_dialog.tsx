import type { ReactNode } from 'react';
import { usePage } from '../../../core/navigation/page_context';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { QrCode } from '../../../core/ui/facts/qr_code';
import styles from './prescription_qr_dialog.module.css';

interface PrescriptionQrDialogProps {
  token: string;
  /** Whose prescription it is, when it isn't the reader's own. */
  patientName?: string;
  children: ReactNode;
}

/** The code by which a pharmacy opens the prescription; in letters too, for one whose camera can't read it. */
export function PrescriptionQrDialog({ token, patientName, children }: PrescriptionQrDialogProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame
      title={pickLocalized('Afficher le QR', 'Show QR')}
      actions={<TextButton label={pickLocalized('Continuer', 'Continue')} onPress={() => page.close()} />}
    >
      <div className={styles.code}>
        {patientName && <strong>{patientName}</strong>}
        <QrCode
          text={token}
          size={220}
          label={pickLocalized("Code QR de l'ordonnance", 'QR code of the prescription')}
        />
        <code>{token}</code>
        <p>
          {pickLocalized(
            "Présentez ce code au pharmacien. Il ne donne accès qu'à cette ordonnance.",
            'Show this code to the pharmacist. It only gives access to this prescription.',
          )}
        </p>
      </div>
      {children}
    </DialogFrame>
  );
}
