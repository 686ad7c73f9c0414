import type { JsonMap } from '../backend/json_map';
import { localNow } from '../state/server_clock';
import { notANumber, parseDecimalField, parseWholeField } from '../text/numbers';
import { toDrcInternationalPhone } from '../text/phone_number';
import { frenchText, type Wording } from '../text/wording';
import { dayProblem } from '../ui/fields/date_range';
import { dayOf, expiryProblem } from './day_answer';
import type { FormItem, TextQuestion } from './form_item';
import { addressOf, type FormMap, mapAt, type Place, type Problems } from './form_map';
import { textOf } from './text_answer';

export const missingAnswer: Wording = ['Ce champ est obligatoire.', 'This field is required.'];

export const unfinishedDay: Wording = [
  "Complétez le jour, le mois et l'année.",
  'Complete the day, the month and the year.',
];

export function textProblem(question: TextQuestion, text: string, values: JsonMap): Wording | null {
  const { kind, check, invalid, isJudgedLater } = question;
  if (kind === 'decimal' && parseDecimalField(text) == null) return notANumber;
  if (kind === 'whole' && parseWholeField(text) == null)
    return ['Écrivez un nombre entier.', 'Write a whole number.'];
  if (kind !== 'phone') return check?.(text, values) ?? null;
  const phone = toDrcInternationalPhone(text);
  if (phone == null && isJudgedLater) return null;
  if (phone == null && text.startsWith('+'))
    return ['Écrivez un numéro congolais (+243).', 'Enter a Congolese number (+243).'];
  if (phone == null) return invalid ?? ['Numéro de téléphone invalide', 'Invalid phone number'];
  return check?.(phone, values) ?? null;
}

type AskedItem = Exclude<FormItem, { kind: 'section' | 'row' | 'note' | 'own' }>;

/** An answer that is no longer offered doesn't show in its field. */
function isShown(item: AskedItem, text: string): boolean {
  if (item.kind === 'select') return Object.hasOwn(item.options, text) || item.assumed !== undefined;
  if (item.kind === 'choice' && !item.other)
    return item.options.some((option) => frenchText(option) === text);
  return text.length >= (('fewest' in item && item.fewest) || 1);
}

export const isRequiredIn = (item: FormItem, values: JsonMap): boolean =>
  ('required' in item && item.required) || ('requiredWhen' in item && item.requiredWhen?.(values)) || false;

function answerProblem(item: AskedItem, answer: unknown, values: JsonMap): Wording | null {
  const isRequired = isRequiredIn(item, values);
  const missing = isRequired ? ('missing' in item && item.missing) || missingAnswer : null;
  if (item.kind === 'consent') return answer === true ? null : missing;
  const text = textOf(answer).trim();
  if (!isShown(item, text)) return missing;
  const isDay = item.kind === 'date' || item.kind === 'birthday' || item.kind === 'expiry';
  if (isDay && !dayOf(text)) return unfinishedDay;
  const ownProblem = isDay && item.check?.(dayOf(text), values);
  if (ownProblem) return ownProblem;
  switch (item.kind) {
    case 'date':
    case 'birthday':
      return item.range ? dayProblem(dayOf(text), item.range(localNow())) : null;
    case 'expiry':
      return expiryProblem(text, localNow(), item.range?.(localNow()));
    case 'photo':
    case 'choice':
    case 'multiChoice':
    case 'select':
    case 'chips':
    case 'zone':
      return null;
    default:
      return textProblem(item, text, values);
  }
}

/** What is missing or wrong among the answers that the items ask for. */
export function problemsIn(items: readonly FormItem[], values: JsonMap, place: Place = []): Problems {
  const found: Record<string, Wording> = {};
  for (const item of items) {
    if (item.when?.(values) === false || item.kind === 'note') continue;
    if (item.kind === 'own') Object.assign(found, item.problems?.(values));
    else if ('items' in item)
      Object.assign(
        found,
        problemsIn(item.items, values, 'part' in item && item.part ? [...place, item.part] : place),
      );
    else {
      const problem = answerProblem(item, mapAt(values, place)[item.name], values);
      if (problem) found[addressOf(place, item.name)] = problem;
    }
  }
  return found;
}

/** Checks what the items ask for, and lets their fields show what is wrong; true when nothing is. */
export function checkForm(form: FormMap, items: readonly FormItem[]): boolean {
  const problems = problemsIn(items, form.values());
  form.showProblems(problems);
  return Object.keys(problems).length === 0;
}
