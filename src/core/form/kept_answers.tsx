import type { ReactNode } from 'react';
import type { JsonMap } from '../backend/json_map';
import { useKeptAnswers } from './unsaved_answers';

export interface KeptAnswers {
  /** What somebody had typed when the page was lost. */
  kept: JsonMap;
  /** The name under which it is kept. */
  keptAs: string;
}

interface WithKeptAnswersProps {
  of: string;
  /** Stands there until they are known, which takes a moment. */
  waiting?: ReactNode;
  children: (answers: KeptAnswers) => ReactNode;
}

/** Draws a form that goes on with the answers kept under a name: only with them can its fields be made. */
export function WithKeptAnswers({ of: keptAs, waiting = null, children }: WithKeptAnswersProps) {
  const kept = useKeptAnswers(keptAs);
  return kept ? children({ kept, keptAs }) : waiting;
}
