import { type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { whatChanges } from '../account/holders';
import { type Creation, createOnce, type OpenTries } from '../backend/create_once';
import { type JsonMap, jsonMapOrEmpty } from '../backend/json_map';
import { StepsDone } from '../backend/steps_done';
import { toAppError } from '../errors/app_error';
import { usePage } from '../navigation/page_context';
import { type DatedMoment, typedNow } from '../offline/written_moment';
import { type AnswersTo, readAnswers } from './answers';
import type { Questions } from './form_item';
import { createFormMap } from './form_map';
import { checkForm } from './form_problems';
import { isAnother } from './is_another';
import { photosIn, useTakenPhotos } from './taken_photos';
import { noteTyping } from './typed_earlier';
import { untilKept, useUnsavedAnswers } from './unsaved_answers';

/** What is known of some answers; a required one may still be missing. */
type Started<Table extends Questions> = { [Name in keyof AnswersTo<Table>]?: AnswersTo<Table>[Name] | null };

/** What a dialog, a sheet and a page with questions have in common. */
export interface Asking<Table extends Questions, Answer = unknown> {
  /** With `about` the name under which the answers are kept until they are saved or given up. */
  name: string;
  /** The patient, the order or the place that it is about: each has answers of its own. Null where that is oneself. */
  about: string | null;
  /** Whom it is about: for a dialog, which covers her name, and for a list of what waits to be saved. */
  subject?: string;
  questions: Table;
  /** Whoever leaves finds it again, in place of giving it up: for what takes long to write. */
  stays?: boolean;
  /** For a reading or a call for an ambulance: it opens empty, and offers what was written earlier with its day. */
  ofNow?: boolean;
  /** What stands there before anybody has answered. */
  start?: Started<Table>;
  /** The same for the day on which she begins to write, such as its date: it stays, also after midnight. */
  today?: Started<Table>;
  /** Others may save the same meanwhile: what stood there at first is kept with the answers, see `useJoinedChanges`. */
  isShared?: boolean;
  /** What she has just written elsewhere, such as in a search: it is hers, and isn't thrown away unasked. */
  typed?: Started<Table>;
  /** Nothing can be sent before this holds. */
  isReady?: (answers: AnswersTo<Table>) => boolean;
  /** Says more than the marks on the fields when something is missing. */
  onIncomplete?: () => void;
  /** Gets answers without a fault. What it answers is what the dialog or page closes with. */
  save: (answers: AnswersTo<Table>, sending: Sending<Started<Table>>) => Promise<Answer>;
}

/** Another try goes on where the last one failed, also after a restart. */
export interface Sending<Start = unknown> {
  /** Runs each of several requests once. */
  steps: StepsDone;
  /** For what the backend creates without an identifier of ours; answers what was created. */
  createOnce: <Listed extends object, Key extends QueryKey, Row, Sent, Created>(
    creation: Omit<Creation<Listed, Key, Row, Sent, Created>, 'holders' | 'memory'>,
    sent: Sent,
  ) => Promise<Created | Row>;
  /** When something was first typed, where leaving isn't giving up: that may be days ago. */
  begun: DatedMoment | null;
  /** When each answer was typed, for `typedEarlier`; only of what is about now. */
  typedAt: unknown;
  /** What stood there when she began to write, which may be before a restart; only of what is shared. */
  opened: Start | null;
  /** Shows how much of a file has been sent. */
  onProgress: (share: number) => void;
  /** The second button was pressed. */
  isOther: boolean;
}

/** The name under which its answers are kept. */
export const keptNameOf = ({ name, about }: Pick<Asking<Questions>, 'name' | 'about'>) =>
  about ? `${name} ${about}` : name;

export function useQuestions<Table extends Questions>(asking: Asking<Table>, kept: JsonMap) {
  const { questions, subject, stays, ofNow, start, isShared, typed, isReady, onIncomplete, save } = asking;
  const holders = useQueryClient();
  const page = usePage();
  const [today] = useState(() => ({ ...asking.today, ...jsonMapOrEmpty(kept.today) }));
  const [form] = useState(() =>
    createFormMap({ ...start, ...today }, { ...typed, ...kept }, secretsIn(questions), subject),
  );
  const forget = useUnsavedAnswers(form, keptNameOf(asking), { stays });
  useEffect(() => (ofNow ? noteTyping(form) : undefined), [form, ofNow]);
  const [opened] = useState(() => (isShared && start ? openedBefore(start, kept) : null));
  useEffect(
    () =>
      form.state.subscribe(({ values }, before) => {
        if (values === before.values) return;
        if (!values.begun) form.change({ begun: typedNow(), today });
        if (opened && values.opened !== opened) form.change({ opened });
      }),
    [form, today, opened],
  );
  useTakenPhotos(form, (values) => photosIn(questions, values), start);
  const remember = async (sent: JsonMap) => {
    form.change(sent);
    await untilKept();
  };
  const [steps] = useState(() => new StepsDone(kept.steps, (done) => remember({ steps: { ...done } })));
  const createHere: Sending['createOnce'] = async (creation, sent) => {
    const memory = {
      read: () => (form.values().tries ?? null) as OpenTries<never, never> | null,
      write: (tries: unknown) => remember({ tries }),
    };
    const create = () => createOnce({ ...creation, holders, memory })(sent);
    try {
      return await create();
    } catch (failure) {
      // Whoever gives up now has to see below whether it had arrived.
      page.onClose(() => void holders.invalidateQueries(whatChanges));
      // What had arrived may have been about somebody else: she has left the form since, and come back.
      const error = toAppError(failure);
      if (error.kind !== 'savedWithoutChanges' || !(await isAnother(error))) throw failure;
      await memory.write(null);
      return create();
    }
  };

  return {
    form,
    forget: () => forget(),
    isReady: ({ values }: { values: JsonMap }): boolean => isReady?.(readAnswers(questions, values)) ?? true,
    check(): boolean {
      const isComplete = checkForm(form, questions);
      if (!isComplete) onIncomplete?.();
      return isComplete;
    },
    async send(onProgress: Sending['onProgress'], isOther = false): Promise<unknown> {
      const answer = await save(readAnswers(questions, form.values()), {
        steps,
        createOnce: createHere,
        begun: ((stays && form.values().begun) || null) as DatedMoment | null,
        typedAt: form.values().typedAt,
        opened,
        onProgress,
        isOther,
      });
      forget();
      // A page that is lost now would offer it once more.
      await untilKept();
      return answer;
    },
  };
}

/** What stood in each field when she began to write there; what she hasn't touched stands as it does now. */
function openedBefore<Start extends object>(start: Start, kept: JsonMap): Start {
  const earlier = Object.entries(jsonMapOrEmpty(kept.opened)).filter(([name]) => name in kept);
  return { ...start, ...Object.fromEntries(earlier) };
}

const secretsIn = (items: Questions): string[] =>
  items.flatMap((item) => {
    if ('items' in item) return secretsIn(item.items);
    return item.kind === 'password' || item.kind === 'code' ? [item.name] : [];
  });
