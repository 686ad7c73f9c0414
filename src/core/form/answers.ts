import type { JsonMap } from '../backend/json_map';
import { parseDecimalField, parseWholeField } from '../text/numbers';
import { listOf } from './answer_list';
import { dayOf } from './day_answer';
import type { FormItem, Questions } from './form_item';
import { mapAt } from './form_map';
import { keptText, textOf } from './text_answer';

/** The questions of an item: its own, or those inside a section or row. */
type Single<Item, Hidden = unknown> = Item extends { part: infer Part extends string }
  ? Item & { name: Part } & Hidden
  : Item extends { items: readonly (infer Inner)[] }
    ? FormItem extends Inner
      ? never
      : Single<Inner, Item extends { when: unknown } ? { mayBeHidden: true } : Hidden>
    : Item extends { neighbourhood: infer Name extends string }
      ? (Item & Hidden) | { kind: 'text'; name: Name }
      : Item & Hidden;

type Codes<Item> = Item extends { options: infer Options } ? keyof Options & string : never;

/** A required answer is there, unless it isn't asked for. */
type OrNothing<Item, Answer> = Item extends { mayBeHidden: true } | { when: unknown }
  ? Answer | null
  : Item extends { required: true } | { assumed: string }
    ? Answer
    : Answer | null;

interface AnswerByKind<Item> {
  section: Item extends { items: infer Inner extends Questions } ? AnswersTo<Inner> : never;
  own: Item extends { read: (value: unknown) => infer Answer } ? Answer : unknown;
  select: OrNothing<Item, Codes<Item>>;
  chips: Codes<Item>[];
  multiChoice: string[];
  date: OrNothing<Item, string>;
  birthday: OrNothing<Item, string>;
  expiry: OrNothing<Item, string>;
  photo: OrNothing<Item, string>;
  zone: OrNothing<Item, string>;
  consent: boolean;
  decimal: OrNothing<Item, number>;
  whole: OrNothing<Item, number>;
}

type AnswerTo<Item> = Item extends { kind: infer Kind }
  ? Kind extends keyof AnswerByKind<Item>
    ? AnswerByKind<Item>[Kind]
    : string
  : never;

/**
 * What the questions of a table are answered with, by their names. A text is trimmed, and "" where there is none; a
 * code is one that is offered.
 */
export type AnswersTo<Table extends Questions> = {
  [Item in Single<Table[number]> as Item extends { name: infer Name extends string }
    ? Name
    : never]: AnswerTo<Item>;
};

type Asked = Exclude<FormItem, { items: unknown } | { kind: 'note' }>;

function answerTo(item: Asked, value: unknown, isAsked: boolean): unknown {
  const text = textOf(value).trim();
  const assumed = isAsked && 'assumed' in item && item.assumed;
  switch (item.kind) {
    case 'own':
      return item.read ? item.read(value) : value;
    case 'consent':
      return value === true;
    case 'decimal':
      return parseDecimalField(text);
    case 'whole':
      return parseWholeField(text);
    case 'multiChoice':
      return listOf(value);
    case 'chips':
      return listOf(value ?? (assumed || [])).filter((code) => Object.hasOwn(item.options, code));
    case 'select':
      return Object.hasOwn(item.options, text) ? text : assumed || null;
    case 'date':
    case 'birthday':
    case 'expiry':
      return dayOf(text) || null;
    case 'photo':
    case 'zone':
      return text || null;
    case 'phone':
    case 'capitals':
    case 'names':
      return keptText(item.kind, text);
    case 'password':
      return textOf(value);
    default:
      return 'asTyped' in item && item.asTyped ? textOf(value) : text;
  }
}

function readInto(
  answers: JsonMap,
  items: Questions,
  values: JsonMap,
  here: JsonMap,
  isShown = true,
): JsonMap {
  for (const item of items) {
    const isAsked = isShown && item.when?.(values) !== false;
    // The same answer may be asked for in two ways, of which one shows.
    const add = (name: string, answer: unknown) => {
      if (isAsked || !Object.hasOwn(answers, name)) answers[name] = answer;
    };
    if (item.kind === 'section' && item.part)
      add(item.part, readInto({}, item.items, values, mapAt(here, [item.part]), isAsked));
    else if ('items' in item) readInto(answers, item.items, values, here, isAsked);
    else if ('name' in item && item.name) {
      const isRead = isAsked || ('lasts' in item && item.lasts);
      add(item.name, answerTo(item, isRead ? here[item.name] : undefined, isAsked));
      if (item.kind === 'zone' && item.neighbourhood)
        add(item.neighbourhood, isAsked ? textOf(here[item.neighbourhood]).trim() : '');
    }
  }
  return answers;
}

/** The answers in a form; what isn't asked for, because its `when` doesn't hold, has none. */
export const readAnswers = <Table extends Questions>(table: Table, values: JsonMap): AnswersTo<Table> =>
  readInto({}, table, values, values) as AnswersTo<Table>;

/** A condition for `when`, typed by the questions that it depends on. */
export const given =
  <Table extends Questions>(table: Table, holds: (answers: AnswersTo<Table>) => boolean) =>
  (values: JsonMap): boolean =>
    holds(readAnswers(table, values));
