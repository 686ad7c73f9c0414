import { useEffect, useMemo, useState } from 'react';
import { type JsonMap, jsonMapOrEmpty } from '../backend/json_map';
import { userIdOrNull } from '../backend/stored_session';
import { currentVisit } from '../navigation/browser_history';
import { useWhileOpen } from '../navigation/page_context';
import { listOpen, tellOpen } from '../platform/open_in_tabs';
import type { Wording } from '../text/wording';
import { useAskBeforeLeaving } from '../ui/dialogs/ask_before_leaving';
import { createFormMap, type FormMap } from './form_map';
import { textOf } from './text_answer';
import { keepSharedForm } from './unfinished_form';
import { useReadOnce } from './use_read_once';

const unsavedAnswers = keepSharedForm('tuvela.unsaved_answers.v1');

/** Before she has an account, what somebody types belongs to her visit. */
const visitHere = () => `visit:${currentVisit()}`;

const ownerOf = (page: string): string => `${userIdOrNull() ?? visitHere()} ${page}`;

let isVisitTold = false;

/** Nobody can come back to a visit that has ended; whoever opens a form next may be somebody else. */
async function forgetEndedVisits(): Promise<void> {
  if (isVisitTold) return;
  isVisitTold = true;
  tellOpen(visitHere());
  const open = [visitHere(), ...(await listOpen())];
  await unsavedAnswers.clearAll((owner) => {
    const [person = ''] = owner.split(' ');
    return !person.startsWith('visit:') || open.includes(person);
  });
}

/** What is being kept or removed; the next to do so waits, or what was typed first could come back last. */
let keeping: Promise<unknown> = Promise.resolve();

/** Runs once everything that has changed so far lies on the phone. */
export function whenKept(run: () => unknown): void {
  // Whoever keeps what has just changed may hear of it only now.
  queueMicrotask(() => {
    keeping = keeping.then(run).catch(() => {});
  });
}

/** Answers once the phone has written what has been typed so far. */
export async function untilKept(): Promise<void> {
  await keeping;
}

/** What was kept of a page's answers; nothing when there is none. */
export async function readKept(page: string): Promise<JsonMap> {
  const owner = ownerOf(page);
  // Best effort: without its storage the phone has nothing to forget.
  if (!userIdOrNull()) keeping = keeping.then(forgetEndedVisits).catch(() => {});
  await keeping;
  const kept = await unsavedAnswers.load(owner).catch(() => null);
  return jsonMapOrEmpty(kept ? kept.answers : null);
}

/**
 * What somebody had typed on a page when it was lost: the camera, a call or an empty battery may take it.
 * Undefined until that is known; only then can the form be drawn.
 */
export const useKeptAnswers = (page: string) => useReadOnce(() => readKept(page));

/** What each page is about, by its name. */
type UnsavedPages = ReadonlyMap<string, string>;

export async function readUnsavedPages(): Promise<UnsavedPages> {
  const own = ownerOf('');
  await keeping;
  return new Map(
    (await unsavedAnswers.loadAll()).flatMap(({ owner, title }) =>
      String(owner).startsWith(own) ? [[String(owner).slice(own.length), textOf(title)]] : [],
    ),
  );
}

/** The pages on which the signed-in person has left something unsaved, read again each time the view shows. */
export function useUnsavedPages(): UnsavedPages {
  const [pages, setPages] = useState<UnsavedPages>(new Map());
  useEffect(() => {
    let isShown = true;
    // Without them the view still shows everything else.
    void readUnsavedPages().then(
      (found) => isShown && setPages(found),
      () => {},
    );
    return () => {
      isShown = false;
    };
  }, []);
  return pages;
}

/** The forms whose turn is still to come: they are kept as they are then, so that nobody types faster than that. */
const waiting = new Set<FormMap>();

/** Keeps what isn't saved, or nothing when everything is, as long as its owner is here. */
function keep(form: FormMap, owner: string | null): void {
  const [person = ''] = owner?.split(' ') ?? [];
  if (!owner || ![userIdOrNull(), visitHere()].includes(person) || waiting.has(form)) return;
  waiting.add(form);
  const keepNow = async () => {
    waiting.delete(form);
    const isShared = form.values().visit === undefined;
    const unsaved = { answers: form.unsaved(), title: form.title };
    const { answers } = await unsavedAnswers.save(owner, unsaved, isShared);
    if (Object.keys(jsonMapOrEmpty(answers)).length === 0) await unsavedAnswers.clear(owner);
  };
  keeping = keeping.then(keepNow).catch(() => {});
}

/** Keeps what changes, letter by letter, until it has been saved or given up; answers what ends that. */
const keepChanges = (form: FormMap, owner: string | null): (() => void) =>
  form.state.subscribe(({ values }, before) => {
    if (values !== before.values) keep(form, owner);
  });

/** For an answer that may come when the page has been left: what it changes is kept all the same. */
export function keeperOf(form: FormMap, page: string): () => void {
  const owner = ownerOf(page);
  return () => keep(form, owner);
}

/** Decided once: a late answer must not leave what was typed to whoever has signed in meanwhile. */
const useOwner = (page?: string) => useMemo(() => (page ? ownerOf(page) : null), [page]);

const staysHere: Wording = [
  "Tout n'est pas encore enregistré. Ce que vous avez écrit vous attend ici, sur ce téléphone.",
  'Not everything has been saved yet. What you have written waits for you here, on this phone.',
];

/**
 * Asks before somebody goes back from answers that she hasn't saved, and keeps them for her under the name of the page
 * where it has one: until she leaves, or with `stays` until they are saved. It returns what is told which ones are.
 */
export function useUnsavedAnswers(form: FormMap, page?: string, { stays = false } = {}) {
  const owner = useOwner(page);
  const markSaved = (answers = form.values()) => {
    form.markSaved(answers);
    keep(form, owner);
  };
  useAskBeforeLeaving(form.isUnsaved, stays ? undefined : () => markSaved(), stays ? staysHere : undefined);
  useEffect(() => keepChanges(form, owner), [form, owner]);
  return markSaved;
}

/**
 * Keeps what somebody has chosen and typed on a page that nobody needs to ask about when she leaves it: it is there
 * again when the page was lost, and gone once it is closed. `kept` is what `useKeptAnswers` has read, `start` what stands
 * there before anybody has typed.
 */
export function useAnswersOfVisit(kept: JsonMap, page: string, start: JsonMap = {}): FormMap {
  const owner = useOwner(page);
  const [form] = useState(() => {
    const visit = currentVisit();
    return createFormMap(start, kept.visit === visit ? kept : { visit });
  });
  useEffect(() => keepChanges(form, owner), [form, owner]);
  useWhileOpen(() => () => {
    form.markSaved();
    keep(form, owner);
  });
  return form;
}
