import IcRoundAdd from '~icons/ic/round-add';
import IcRoundDelete from '~icons/ic/round-delete';
import { type JsonMap, jsonMapOrEmpty } from '../../../core/backend/json_map';
import { readAnswers } from '../../../core/form/answers';
import { FormPart, useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { FormItems } from '../../../core/form/form_items';
import type { Problems } from '../../../core/form/form_map';
import { problemsIn } from '../../../core/form/form_problems';
import { grams, vital } from '../../../core/patient/vital_questions';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { FieldGroup } from '../../../core/ui/fields/field_group';
import { newbornSexes, newbornStates } from './pregnancy_words';

/** Nothing is assumed: a living child gets a record of her own, whose sex nobody can change later. */
const questions = [
  {
    kind: 'select',
    look: 'chips',
    name: 'state',
    label: ["État de l'enfant", 'Condition of the child'],
    isLabelHidden: true,
    options: newbornStates.options,
    required: true,
  },
  {
    kind: 'select',
    look: 'chips',
    name: 'sex',
    label: ['Sexe', 'Sex'],
    isLabelHidden: true,
    options: newbornSexes.options,
    required: true,
  },
  {
    ...vital('birth_weight_g', 'BODY_WEIGHT', {
      label: ['Poids de naissance', 'Birth weight'],
      inSmaller: grams,
    }),
    kind: 'whole',
  },
  {
    kind: 'row',
    items: [
      { kind: 'whole', name: 'apgar_1', label: 'Apgar 1\u00a0min' },
      { kind: 'whole', name: 'apgar_5', label: 'Apgar 5\u00a0min' },
    ],
  },
  { kind: 'text', name: 'notes', label: 'Observations' },
] as const satisfies Questions;

/** The children by numbers of their own, which stay when one between them is removed; there is always one. */
const childrenIn = (value: unknown): JsonMap => ({ 1: {}, ...jsonMapOrEmpty(value) });

export const readNewborns = (value: unknown) =>
  Object.values(childrenIn(value)).map((child) => readAnswers(questions, jsonMapOrEmpty(child)));

export const newbornProblems = ({ newborns }: JsonMap): Problems =>
  Object.assign(
    {},
    ...Object.keys(childrenIn(newborns)).map((child) =>
      problemsIn(questions, { newborns }, ['newborns', child]),
    ),
  );

/** What is known of each child at its birth. */
export function NewbornFields() {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('newborns');
  const all = childrenIn(value);
  const names = Object.keys(all);
  const remove = async (name: string) => {
    const { [name]: removed, ...rest } = all;
    const isWritten = Object.values(jsonMapOrEmpty(removed)).some(Boolean);
    const isSure =
      !isWritten ||
      (await confirmAction({
        title: pickLocalized('Retirer ce nouveau-né ?', 'Remove this newborn?'),
        text: pickLocalized(
          'Ce que vous avez écrit sur ce nouveau-né sera effacé.',
          'What you have written about this child will be erased.',
        ),
        confirmLabel: pickLocalized('Retirer', 'Remove'),
        danger: true,
      }));
    if (isSure) change(rest);
  };
  return (
    <>
      {names.map((name, index) => (
        <FieldGroup key={name} title={`${pickLocalized('Nouveau-né', 'Newborn')} ${index + 1}`}>
          <FormPart name="newborns">
            <FormPart name={name}>
              <FormItems items={questions} />
            </FormPart>
          </FormPart>
          {index > 0 && (
            <TextButton
              label={pickLocalized(`Retirer le nouveau-né ${index + 1}`, `Remove newborn ${index + 1}`)}
              icon={<IcRoundDelete />}
              onPress={() => remove(name)}
            />
          )}
        </FieldGroup>
      ))}
      <TextButton
        label={pickLocalized('Autre nouveau-né', 'Another newborn')}
        icon={<IcRoundAdd />}
        onPress={() => change({ ...all, [Number(names.at(-1)) + 1]: {} })}
      />
    </>
  );
}
