import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import IcRoundInfo from '~icons/ic/round-info';
import { userIdOrNull } from '../../core/backend/stored_session';
import { failureSentence } from '../../core/errors/refusal';
import { useReadOnce } from '../../core/form/use_read_once';
import { keepDraft, readDraft } from '../../core/offline/drafts';
import { useWording } from '../../core/text/wording';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { Spinner } from '../../core/ui/pages/spinner';
import {
  type AiAssistantState,
  type AssistantRequest,
  aiAssistantStateProvider,
  askAssistant,
  assistantRefusalText,
  withQuestion,
} from './assistant';
import styles from './conversation.module.css';
import { QuestionBar } from './question_bar';
import { RequestBubbles } from './request_bubbles';
import { ShowEnd } from './show_end';

interface ConversationProps {
  patientId: string;
  requests: readonly AssistantRequest[];
  suggestions: readonly string[];
  onAsked: () => void;
}

const shortestQuestion = 3;
const draftName = 'assistant';

export function Conversation(props: ConversationProps) {
  const draft = useReadOnce(() => readDraft(draftName).catch(() => ''));
  return draft === undefined ? <Spinner /> : <OpenConversation {...props} draft={draft} />;
}

function OpenConversation(props: ConversationProps & { draft: string }) {
  const { patientId, requests, suggestions, onAsked, draft } = props;
  const text = useWording();
  const [input, setInput] = useState(draft);
  const latest = useRef(draft);
  const write = (next: string) => {
    latest.current = next;
    setInput(next);
    keepDraft(draftName, next);
  };
  const question = useQuestion(patientId, requests, onAsked);
  /** What was asked leaves the field, unless it has been changed meanwhile. */
  const clear = () => {
    if (latest.current === input) write('');
  };
  return (
    <>
      {suggestions.length > 0 && (
        <div className={styles.suggestions}>
          {suggestions.map((suggestion) => (
            <TonalButton
              key={suggestion}
              label={suggestion}
              icon={<IcRoundChatBubbleOutline />}
              onPress={() => write(withSuggestion(input, suggestion, suggestions))}
            />
          ))}
        </div>
      )}
      {requests.map((request) => (
        <RequestBubbles
          key={request.id}
          request={request}
          isBusy={question.isBusy}
          onRetry={() => question.sendAssistantQuestion(request.question ?? '')}
        />
      ))}
      {question.notice && (
        <div role="alert">
          <InfoNote icon={<IcRoundInfo />} tone="blue">
            {text(question.notice)}
          </InfoNote>
        </div>
      )}
      <ShowEnd requests={requests} hasNotice={question.notice != null} />
      <BottomBar>
        <QuestionBar
          value={input}
          isBusy={question.isBusy}
          onChange={write}
          onSend={() => question.sendAssistantQuestion(input, clear)}
        />
      </BottomBar>
    </>
  );
}

/** Another suggestion takes the place of the one before; what somebody has written herself stays. */
const withSuggestion = (input: string, suggestion: string, suggestions: readonly string[]): string =>
  !input.trim() || suggestions.includes(input) ? suggestion : `${input.trimEnd()}\n${suggestion}`;

interface Question {
  asked: string;
  asker: string | null;
  onAccepted: (() => void) | undefined;
}

/** Sends questions, one at a time. */
function useQuestion(patientId: string, requests: readonly AssistantRequest[], onAsked: () => void) {
  const holders = useQueryClient();
  const provider = aiAssistantStateProvider(patientId);
  const sending = useMutation({
    async mutationFn({ asked }: Question) {
      const before = new Set(requests.map(({ id }) => id));
      const isThere = (state: AiAssistantState) =>
        state.requests.some(
          (each) => each.question === asked && each.state !== 'refused' && !before.has(each.id),
        );
      try {
        const { status, reason } = await askAssistant(patientId, asked);
        if (status === 'REFUSED') return assistantRefusalText(reason);
        holders.setQueryData(provider.queryKey, (state) =>
          state && !isThere(state) ? withQuestion(state, asked) : state,
        );
        return null;
      } catch (failure) {
        // Only the answer may have been lost on the way.
        const now = await holders.fetchQuery({ ...provider, retry: false }).catch(() => null);
        if (now && isThere(now)) return null;
        throw failure;
      }
    },
    onSuccess(refusal, { asker, onAccepted }) {
      // Somebody else may have signed in by now, with a text of her own.
      if (refusal == null && userIdOrNull() === asker) onAccepted?.();
      onAsked();
      void holders.invalidateQueries(provider);
    },
  });
  return {
    isBusy: sending.isPending,
    notice: sending.error ? failureSentence(sending.error) : (sending.data ?? null),
    sendAssistantQuestion(given: string, onAccepted?: () => void) {
      const asked = given.trim();
      if (asked.length < shortestQuestion || sending.isPending) return;
      sending.mutate({ asked, asker: userIdOrNull(), onAccepted });
    },
  };
}
