import type { LabourValue, NewbornValue } from '../../../../contract/maternity/pregnancies';
import type { PickLocalized } from '../../../core/text/language';
import { formatQuantity } from '../../../core/text/numbers';
import { labelled, type Wording, wordingText } from '../../../core/text/wording';

/** What was measured, before its value; the unit follows it. The mother reads it without letters that only others know. */
const measured: Readonly<
  Record<LabourValue | NewbornValue, readonly [name: Wording, unit: string, toMother?: Wording]>
> = {
  bp_systolic: [['TA', 'BP'], 'mmHg', ['tension', 'blood pressure']],
  bp_diastolic: [['TA diastolique', 'diastolic BP'], 'mmHg'],
  heart_rate: [['pouls', 'pulse'], 'bpm'],
  temperature: [['température', 'temperature'], '°C'],
  dilation_cm: [['dilatation', 'dilation'], 'cm'],
  contractions_per_10min: ['contractions', '/\u00a010\u00a0min'],
  fetal_heart_rate: [['RCF', 'FHR'], 'bpm', ['cœur du bébé', "baby's heart"]],
  nb_temperature: [['température', 'temperature'], '°C'],
  nb_weight_g: [['poids', 'weight'], 'g'],
  nb_heart_rate: [['FC', 'HR'], 'bpm'],
  nb_respiratory_rate: [['FR', 'RR'], '/min'],
};

/** "TA 128/82 mmHg, pouls 84 bpm"; a value and its unit stay in one line. */
export function valuesText(
  pickLocalized: PickLocalized,
  values: Readonly<Record<string, number>> | null,
  isOwn = false,
): string {
  const { bp_systolic: systolic, bp_diastolic: diastolic, ...others } = values ?? {};
  const written = (name: string, value: string) => {
    const [label, unit, toMother = label] = Object.hasOwn(measured, name)
      ? measured[name as LabourValue]
      : [name, ''];
    const reading = unit ? `${value}\u00a0${unit}` : value;
    return `${wordingText(pickLocalized, isOwn ? toMother : label)} ${reading}`;
  };
  const pressure = [systolic, diastolic].flatMap((value) => value ?? []).join('/');
  // A database returns them in an order of its own.
  const names = Object.keys(measured).filter((name) => name in others);
  const unknownNames = Object.keys(others).filter((name) => !names.includes(name));
  const language = pickLocalized('fr', 'en');
  return [
    ...(pressure ? [written('bp_systolic', pressure)] : []),
    ...[...names, ...unknownNames].map((name) => written(name, formatQuantity(language, others[name] ?? 0))),
  ].join(', ');
}

/** What was answered to a question; one that nobody has answered is left out. */
type Fact = readonly [label: Wording, answer: Wording | boolean | null];

/**
 * The backend gives back only some of what is written about a pregnancy. The rest also stands here, below what was
 * typed, a line for each: whoever sees the patient next has to know it.
 */
export function withFacts(pickLocalized: PickLocalized, typed: string, facts: readonly Fact[]): string {
  const lines = facts.flatMap(([label, answer]) => {
    const said = typeof answer === 'boolean' ? yesOrNo(answer) : answer;
    const text = said && wordingText(pickLocalized, said);
    return text ? labelled(pickLocalized, label, text) : [];
  });
  return [typed, ...lines].filter(Boolean).join('\n');
}

const yesOrNo = (answer: boolean): Wording => (answer ? ['oui', 'yes'] : ['non', 'no']);
