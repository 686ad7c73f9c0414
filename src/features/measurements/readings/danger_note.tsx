import type { ReactNode } from 'react';
import IcRoundEmergency from '~icons/ic/round-emergency';
import { useRepresentedPatient } from '../../../core/account/active_patient';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { OwnDoctorButton } from '../../care_team/own_doctor';
import styles from './danger_note.module.css';

interface DangerNoteProps {
  text: string;
  /** Whose value it is, and which, where that doesn't stand beside it. */
  children?: ReactNode;
}

/** What a patient in danger has to read, and what she can do now. */
export function DangerNote({ text, children }: DangerNoteProps) {
  const pickLocalized = usePickLocalized();
  const isForOther = useRepresentedPatient() != null;
  return (
    <div className={styles.note} data-emergency>
      {children}
      <p className={styles.text}>{text}</p>
      <PrimaryButton
        danger
        label={pickLocalized('Urgence', 'Emergency')}
        icon={<IcRoundEmergency />}
        onPress={() => void push(isForOther ? '/emergency?child' : '/emergency')}
      />
      <OwnDoctorButton />
    </div>
  );
}
