import { expect, test } from 'vitest';
import type { JsonMap } from '../backend/json_map';
import type { FormItem } from '../form/form_item';
import { problemsIn } from '../form/form_problems';
import { frenchText, type Wording } from '../text/wording';
import { grams, inUnits, pressure, vital } from './vital_questions';

const questions: FormItem[] = [
  ...pressure(['upper', 'lower'], ['Haut', 'Bas']),
  vital('temperature', 'BODY_TEMPERATURE'),
  vital('weight', 'BODY_WEIGHT'),
  vital('height', 'HEIGHT'),
  vital('birthWeight', 'BODY_WEIGHT', { inSmaller: grams }),
  vital('pulse', 'HEART_RATE', { mayBeZero: true }),
  vital('pain', 'PAIN_SCORE'),
  ...inUnits('glucose', 'unit', 'BLOOD_GLUCOSE'),
];

/** What each field says, and what stands in the form after a yes. */
const saidOf = (values: JsonMap) =>
  Object.entries(problemsIn(questions, values)).map(([name, problem]: [string, Wording]) => {
    const question = questions.find(
      (item) =>
        'name' in item && item.name === name && item.kind !== 'select' && item.when?.(values) !== false,
    );
    const meant = question && 'meant' in question && question.meant?.(String(values[name]), values);
    return meant ? `${frenchText(meant.text)} ? ${JSON.stringify(meant.answers)}` : frenchText(problem);
  });

test.each<[JsonMap, ...string[]]>([
  [{ upper: '130', lower: '80' }],
  [{ upper: '130', lower: '' }],
  [{ upper: '13', lower: '8' }, '130/80 ? {"upper":130,"lower":80}'],
  [{ upper: '12,5', lower: '8' }, '125/80 ? {"upper":125,"lower":80}'],
  [{ upper: '19', lower: '11' }, '190/110 ? {"upper":190,"lower":110}'],
  [{ upper: '13', lower: '80' }, '130/80 ? {"upper":130,"lower":80}'],
  [{ upper: '190', lower: '11' }, '190/110 ? {"upper":190,"lower":110}'],
  [{ upper: '130', lower: '8' }, '130/80 ? {"upper":130,"lower":80}'],
  [{ upper: '13/8' }, '130/80 ? {"upper":130,"lower":80}'],
  [{ upper: '80', lower: '130' }, 'Plus basse que la systolique'],
  [{ upper: '1300', lower: '80' }, 'Valeur impossible : de 30 à 300 mmHg.'],
  [{ temperature: '375' }, '37,5 ? {"temperature":37.5}'],
  [{ temperature: '99' }, 'Valeur impossible : de 25 à 45 °C.'],
  [{ weight: '6500' }, '6,5 ? {"weight":6.5}'],
  [{ height: '1,72' }, '172 ? {"height":172}'],
  [{ birthWeight: '3,2' }, '3200 ? {"birthWeight":3200}'],
  [{ birthWeight: '95000' }, 'Valeur impossible : de 250 à 13000 g.'],
  [{ pulse: '0', pain: '11' }, 'Entrez un nombre entier de 0 à 10.'],
  [{ glucose: '110', unit: 'mmol/L' }, '110 mg/dL ? {"unit":"mg/dL"}'],
  [{ glucose: '40', unit: 'mmol/L' }, '40 mg/dL ? {"unit":"mg/dL"}'],
  [{ glucose: '40', unit: 'mg/dL' }],
])('%j', (typed, ...said) => expect(saidOf(typed)).toEqual(said));
