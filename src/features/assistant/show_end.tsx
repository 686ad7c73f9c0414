import { useEffect, useRef } from 'react';
import type { AssistantRequest } from './assistant';

interface ShowEndProps {
  requests: readonly AssistantRequest[];
  hasNotice: boolean;
}

/** Brings a new question, answer or notice into sight; reads that change nothing leave the reader's place. */
export function ShowEnd({ requests, hasNotice }: ShowEndProps) {
  const end = useRef<HTMLDivElement>(null);
  const shown = useRef('');
  const answered = requests.filter(({ state }) => state === 'answered').length;
  const signature = requests.length > 0 || hasNotice ? `${requests.length} ${answered} ${hasNotice}` : '';
  useEffect(() => {
    if (signature === shown.current) return;
    end.current?.scrollIntoView({ block: 'end', behavior: shown.current ? 'smooth' : 'instant' });
    shown.current = signature;
  }, [signature]);
  return <div ref={end} />;
}
