import { Fragment, type ReactNode, useState } from 'react';
import type { JsonMap } from '../backend/json_map';
import { beginNow } from './typed_earlier';
import { readKept } from './unsaved_answers';
import { useReadOnce } from './use_read_once';

export interface KeptAnswers {
  /** What somebody had typed when the page was lost. */
  kept: JsonMap;
  /** The name under which it is kept. */
  keptAs: string;
  /** Opens the form anew, with other answers. */
  goOnWith: (kept: JsonMap) => void;
}

interface WithKeptAnswersProps {
  of: string;
  /** For a reading or a call for an ambulance: what was written earlier is put aside, and doesn't pass for that. */
  ofNow?: boolean;
  /** Stands there until they are known, which takes a moment. */
  waiting?: ReactNode;
  children: (answers: KeptAnswers) => ReactNode;
}

/** Draws a form that goes on with the answers kept under a name: only with them can its fields be made. */
export function WithKeptAnswers({ of: keptAs, ofNow, waiting = null, children }: WithKeptAnswersProps) {
  const read = useReadOnce(async () => {
    const kept = await readKept(keptAs);
    return ofNow ? beginNow(kept) : kept;
  });
  const [other, goOnWith] = useState<JsonMap>();
  const kept = other ?? read;
  return kept ? (
    <Fragment key={JSON.stringify(kept)}>{children({ kept, keptAs, goOnWith })}</Fragment>
  ) : (
    waiting
  );
}
