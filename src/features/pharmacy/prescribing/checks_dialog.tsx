import type { ReactNode } from 'react';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundBlock from '~icons/ic/round-block';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type {
  PrescriptionChecksRow,
  PrescriptionFindingRow,
} from '../../../../contract/pharmacy/prescribing';
import { failureSentence } from '../../../core/errors/refusal';
import { usePage } from '../../../core/navigation/page_context';
import { KnownAllergies } from '../../../core/patient/known_allergies';
import { KnownPregnancy } from '../../../core/patient/known_pregnancy';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import styles from './checks_dialog.module.css';
import { FirstDoses } from './first_doses';
import { prescriptionCheckMessage } from './prescription_checks';

/** What the checks have found, or why they couldn't look. */
export type ChecksResult = { found: PrescriptionChecksRow | null } | { failure: unknown };

const levelIcons: Partial<Record<PrescriptionFindingRow['level'], ReactNode>> = {
  INFO: <IcOutlineInfo />,
  ERROR: <IcRoundBlock />,
};

interface ChecksDialogProps {
  patientId: string;
  result: ChecksResult;
  /** What is to be asked about each line, if anything. */
  doubts: readonly (Wording | null)[];
  /** At which hours each medicine is taken. */
  hoursOf: readonly (readonly string[])[];
  /** She has signed a prescription for the same patient just before. */
  isFurther: boolean;
}

/** Closes with true when the prescriber signs all the same. The way back comes first, also for the Enter key. */
export function ChecksDialog({ patientId, result, doubts, hoursOf, isFurther }: ChecksDialogProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const found = 'found' in result ? result.found : null;
  const findings = found?.checks ?? [];
  const isBlocked = findings.some(({ level }) => level === 'ERROR');
  const hasDoubts = doubts.some((doubt) => doubt != null);
  return (
    <DialogFrame
      title={pickLocalized('Vérifications avant signature', 'Checks before signing')}
      actions={
        <>
          <OutlinedButton label={pickLocalized('Corriger', 'Edit')} onPress={() => page.close(false)} />
          {!isBlocked && (
            <PrimaryButton
              label={pickLocalized('Signer quand même', 'Sign anyway')}
              onPress={() => page.close(true)}
            />
          )}
        </>
      }
    >
      <KnownAllergies patientId={patientId} />
      <KnownPregnancy patientId={patientId} />
      {isFurther && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
          {pickLocalized(
            'Vous venez de signer une ordonnance pour ce patient. Elle reste valable : celle-ci s’y ajoute.',
            'You have just signed a prescription for this patient. It stays valid: this one is added to it.',
          )}
        </InfoNote>
      )}
      {'failure' in result && (
        <ErrorBanner
          message={`${pickLocalized("Rien n'a pu être vérifié.", 'Nothing could be checked.')} ${text(failureSentence(result.failure))}`}
        />
      )}
      {'found' in result && findings.length === 0 && !hasDoubts && (
        <InfoNote icon={<IcRoundCheckCircle />} tone="green">
          {pickLocalized('Aucune alerte détectée sur les lignes.', 'No alert on the lines.')}
        </InfoNote>
      )}
      {(findings.length > 0 || hasDoubts) && (
        <ul className={styles.findings}>
          {findings.map((finding, index) => (
            <Finding key={index} {...finding} says={prescriptionCheckMessage(finding)} />
          ))}
          {doubts.map(
            (doubt, index) =>
              doubt && <Finding key={`doubt ${index}`} line={index + 1} level="ALERT" says={doubt} />,
          )}
        </ul>
      )}
      {found?.interactions_note && <p className={styles.note}>{found.interactions_note}</p>}
      {!isBlocked && <FirstDoses hoursOf={hoursOf} />}
    </DialogFrame>
  );
}

interface FindingProps extends Pick<PrescriptionFindingRow, 'line' | 'level'> {
  says: Wording;
}

function Finding({ line, level, says }: FindingProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  return (
    <li className={styles.finding} data-level={level}>
      <span className={styles.icon} aria-hidden="true">
        {levelIcons[level] ?? <IcRoundWarningAmber />}
      </span>
      {pickLocalized('Médicament', 'Medicine')} {line} — {text(says)}
    </li>
  );
}
