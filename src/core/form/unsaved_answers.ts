import { useEffect, useState } from 'react';
import { type JsonMap, jsonMapOrEmpty } from '../backend/json_map';
import { readStoredSession } from '../backend/stored_session';
import { currentVisit } from '../navigation/browser_history';
import { useWhileOpen } from '../navigation/page_context';
import { onPause } from '../platform/app_lifecycle';
import { useAskBeforeLeaving } from '../ui/dialogs/ask_before_leaving';
import { createFormMap, type FormMap } from './form_map';
import { keepForm } from './unfinished_form';
import { useReadOnce } from './use_read_once';

/** After the last change it waits this long, so that typing isn't slowed down. */
const quietTime = 500;

const unsavedAnswers = keepForm('tuvela.unsaved_answers.v1');

/** Null once nobody is signed in any more. */
function ownerOf(page: string): string | null {
  const userId = readStoredSession()?.user?.id;
  return userId ? `${userId} ${page}` : null;
}

/** What is being kept or removed; the next to do so waits, or what was typed first could come back last. */
let keeping: Promise<unknown> = Promise.resolve();

async function readKept(page: string): Promise<JsonMap> {
  const owner = ownerOf(page);
  await keeping;
  const kept = owner && (await unsavedAnswers.load(owner).catch(() => null));
  return jsonMapOrEmpty(kept ? kept.answers : null);
}

/**
 * What the signed-in person had typed on a page when it was lost: the camera, a call or an empty battery may take it.
 * Undefined until that is known; only then can the form be drawn.
 */
export const useKeptAnswers = (page: string) => useReadOnce(() => readKept(page));

/** Keeps what isn't saved, or nothing when everything is. */
function keep(form: FormMap, page: string): void {
  const owner = ownerOf(page);
  if (!owner) return;
  const keepNow = () => {
    const answers = form.unsaved();
    return Object.keys(answers).length === 0
      ? unsavedAnswers.clear(owner)
      : unsavedAnswers.save(owner, { answers });
  };
  keeping = keeping.then(keepNow).catch(() => {});
}

/** Keeps what changes until it has been saved or given up; answers what ends that, and keeps the last change too. */
function keepChanges(form: FormMap, page: string): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const keepNow = () => {
    clearTimeout(timer);
    timer = undefined;
    keep(form, page);
  };
  const stopListening = [
    form.state.subscribe(({ values }, before) => {
      if (values === before.values) return;
      clearTimeout(timer);
      timer = setTimeout(keepNow, quietTime);
    }),
    onPause(keepNow),
  ];
  return () => {
    if (timer !== undefined) keepNow();
    for (const stop of stopListening) stop();
  };
}

/**
 * Asks before somebody goes back from answers that she hasn't saved, and keeps them for her under the name of the page
 * where it has one. It returns what is told which ones she has saved.
 */
export function useUnsavedAnswers(form: FormMap, page?: string) {
  const markSaved = (answers = form.values()) => {
    form.markSaved(answers);
    if (page) keep(form, page);
  };
  useAskBeforeLeaving(
    () => Object.keys(form.unsaved()).length > 0,
    () => markSaved(),
  );
  useEffect(() => (page ? keepChanges(form, page) : undefined), [form, page]);
  return markSaved;
}

/**
 * Keeps what somebody has chosen and typed on a page that nobody needs to ask about when she leaves it: it is there
 * again when the page was lost, and gone once it is closed. `kept` is what `useKeptAnswers` has read.
 */
export function useAnswersOfVisit(kept: JsonMap, page: string): FormMap {
  const [form] = useState(() => {
    const visit = currentVisit();
    return createFormMap({}, kept.visit === visit ? kept : { visit });
  });
  useEffect(() => keepChanges(form, page), [form, page]);
  useWhileOpen(() => () => {
    form.markSaved();
    keep(form, page);
  });
  return form;
}
