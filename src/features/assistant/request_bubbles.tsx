import type { ReactNode } from 'react';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { TextButton } from '../../core/ui/buttons/text_button';
import { Spinner } from '../../core/ui/pages/spinner';
import { AiAnswerView } from './ai_answer_view';
import { type AssistantRequest, assistantRefusalText } from './assistant';
import styles from './request_bubbles.module.css';

interface RequestBubblesProps {
  request: AssistantRequest;
  isBusy: boolean;
  onRetry: () => void;
}

/** A question and what came of it. */
export function RequestBubbles({ request, isBusy, onRetry }: RequestBubblesProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const { question, state, refusalReason, output } = request;
  const answers: Record<AssistantRequest['state'], () => ReactNode> = {
    pending: () => <Spinner label={pickLocalized("L'assistant écrit…", 'The assistant is typing…')} />,
    refused: () => <p className={styles.refused}>{text(assistantRefusalText(refusalReason))}</p>,
    failed: () => (
      <>
        <p className={styles.failed}>
          {pickLocalized("Je n'ai pas pu répondre à ce message.", 'I could not answer this message.')}
        </p>
        <TextButton
          label={pickLocalized('Réessayer', 'Try again')}
          icon={<IcRoundRefresh />}
          disabled={isBusy}
          onPress={onRetry}
        />
      </>
    ),
    answered: () => output && <AiAnswerView output={output} />,
    unreadable: () =>
      pickLocalized(
        'Réponse illisible. Posez de nouveau votre question.',
        'Unreadable answer. Please ask your question again.',
      ),
  };
  return (
    <>
      {question != null && <div className={styles.mine}>{question}</div>}
      <div className={styles.theirs}>{answers[state]()}</div>
    </>
  );
}
