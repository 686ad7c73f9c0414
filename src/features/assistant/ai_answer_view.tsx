import IcRoundEmergency from '~icons/ic/round-emergency';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import type { AiOutput } from './ai_output';
import styles from './ai_texts.module.css';
import { readAnswer } from './assistant';

/** An answer within the conversation. */
export function AiAnswerView({ output }: { output: AiOutput }) {
  const pickLocalized = usePickLocalized();
  const wording = useWording();
  const { text, symptoms, questions, isEmergency, orientation } = readAnswer(output);
  return (
    <>
      {output.isSimulated && (
        <p className={styles.simulated}>
          {pickLocalized('SIMULATION (test) — réponse non réelle', 'SIMULATION (test) — not a real answer')}
        </p>
      )}
      {isEmergency && (
        <p className={styles.urgent}>
          {pickLocalized(
            "Signes d'alerte : appelez les urgences ou rendez-vous au service d'urgence le plus proche.",
            'Warning signs: call emergency services or go to the nearest emergency department.',
          )}
        </p>
      )}
      {text && <p>{text}</p>}
      <Lines lines={symptoms} />
      {orientation && <p className={styles.orientation}>{wording(orientation)}</p>}
      {questions.length > 0 && (
        <p className={styles.heading}>
          {pickLocalized('À demander à votre médecin :', 'To ask your doctor:')}
        </p>
      )}
      <Lines lines={questions} />
      {isEmergency && (
        <PrimaryButton
          label={pickLocalized('Urgence : appeler maintenant', 'Emergency: call now')}
          icon={<IcRoundEmergency />}
          danger
          onPress={() => void push('/emergency')}
        />
      )}
    </>
  );
}

const Lines = ({ lines }: { lines: readonly string[] }) =>
  lines.length > 0 && (
    <ul className={styles.list}>
      {lines.map((line, index) => (
        <li key={index}>{line}</li>
      ))}
    </ul>
  );
