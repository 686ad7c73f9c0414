import IcRoundAdd from '~icons/ic/round-add';
import IcRoundDelete from '~icons/ic/round-delete';
import type { WrittenInvoiceLine } from '../../../../contract/coverage/invoices';
import { roundMinor } from '../../../../contract/money';
import { shortestText } from '../../../../contract/written_texts';
import { type JsonMap, jsonMapOrEmpty } from '../../../core/backend/json_map';
import { Refusal } from '../../../core/errors/refusal';
import { readAnswers } from '../../../core/form/answers';
import { FormPart, useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { FormItems } from '../../../core/form/form_items';
import type { Problems } from '../../../core/form/form_map';
import { problemsIn } from '../../../core/form/form_problems';
import { textOf } from '../../../core/form/text_answer';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { parseDecimalField } from '../../../core/text/numbers';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { FieldGroup } from '../../../core/ui/fields/field_group';
import { AmountField, missingAmount } from '../amount_question';
import { serviceCategoryOptions } from '../coverage_words';
import { centsIn } from '../written_amounts';
import { AgreedPrice, type AgreedWith } from './agreed_price';

/** Of a draft that was written elsewhere nobody knows the days: today would be wrong, and nobody would see it. */
const questionsAbout = (isDraft: boolean) =>
  [
    {
      kind: 'select',
      name: 'service_category',
      label: ['Catégorie', 'Category'],
      options: serviceCategoryOptions,
      assumed: 'CONSULTATION',
    },
    { kind: 'text', name: 'label', label: ['Prestation', 'Service'], required: true, fewest: shortestText },
    { kind: 'text', name: 'code', label: ["Code (tarif de l'accord)", 'Code (agreement tariff)'] },
    {
      kind: 'row',
      items: [
        {
          kind: 'decimal',
          name: 'quantity',
          label: ['Quantité', 'Quantity'],
          check: (text: string) =>
            (parseDecimalField(text) ?? 0) > 0
              ? null
              : (['Écrivez plus que 0.', 'Write more than 0.'] as const),
        },
        {
          kind: 'own',
          name: 'unit_price',
          read: textOf,
          view: <AmountField name="unit_price" label={['Prix unitaire', 'Unit price']} />,
        },
      ],
    },
    {
      kind: 'date',
      name: 'service_date',
      label: ['Date du soin', 'Service date'],
      required: isDraft,
      range: (today: Date) => ({
        first: formatIsoDate(new Date(today.getFullYear() - 1, today.getMonth(), today.getDate())),
        last: formatIsoDate(today),
      }),
    },
  ] as const satisfies Questions;

export const newInvoiceLine = (): JsonMap => ({ quantity: '1', service_date: formatIsoDate(localNow()) });

/** The lines by numbers of their own, which stay when one between them is removed; there is always one. */
function linesIn(value: unknown): JsonMap {
  const lines = jsonMapOrEmpty(value);
  return Object.keys(lines).length > 0 ? lines : { 1: {} };
}

const typedNames = ['label', 'code', 'unit_price'];

/** A line that nobody has begun is none. */
const isBegun = (line: unknown): boolean =>
  typedNames.some((name) => textOf(jsonMapOrEmpty(line)[name]).trim() !== '');

export const readLines = (value: unknown): WrittenInvoiceLine[] =>
  Object.values(linesIn(value))
    .filter(isBegun)
    .map((line) => {
      const { unit_price, quantity, service_date, ...answers } = readAnswers(
        questionsAbout(false),
        jsonMapOrEmpty(line),
      );
      const unitPrice = centsIn(unit_price);
      // Nobody is billed nothing for a price that can't be read.
      if (unitPrice == null) throw new Refusal('FIELDS_MISSING');
      return {
        ...answers,
        service_date: service_date ?? formatIsoDate(localNow()),
        quantity: quantity ?? 1,
        unit_price_minor: unitPrice,
      };
    });

/** What the insurer will read as billed: there a digit too many is seen. None while a price is missing. */
function billedIn(lines: JsonMap): number | null {
  const amounts = Object.values(lines)
    .filter(isBegun)
    .map((line) => {
      const { quantity, unit_price } = jsonMapOrEmpty(line);
      const price = missingAmount(unit_price) ? null : centsIn(textOf(unit_price));
      return price && roundMinor((parseDecimalField(textOf(quantity)) ?? 1) * price);
    });
  if (amounts.length === 0 || amounts.includes(null)) return null;
  return amounts.reduce<number>((total, amount) => total + (amount ?? 0), 0);
}

export const lineProblems =
  (isDraft: boolean) =>
  ({ lines }: JsonMap): Problems => {
    const all = linesIn(lines);
    const begun = Object.keys(all).filter((name) => isBegun(all[name]));
    const [first = '1'] = Object.keys(all);
    if (begun.length === 0)
      return {
        [`lines.${first}.label`]: [
          'Ajoutez au moins une prestation (libellé et prix).',
          'Add at least one service (label and price).',
        ],
      };
    const problems: Record<string, Problems[string]> = {};
    for (const name of begun) {
      Object.assign(problems, problemsIn(questionsAbout(isDraft), { lines: all }, ['lines', name]));
      const problem = missingAmount(jsonMapOrEmpty(all[name]).unit_price);
      if (problem) problems[`lines.${name}.unit_price`] = problem;
    }
    return problems;
  };

interface InvoiceLinesFieldProps extends AgreedWith {
  isDraft: boolean;
}

/** What was done for the member, each with its price. */
export function InvoiceLinesField({ isDraft, ...parties }: InvoiceLinesFieldProps) {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('lines');
  const all = linesIn(value);
  const names = Object.keys(all);
  const { value: currency } = useFormField('currency');
  const billed = billedIn(all);
  const addInvoiceLine = () => change({ ...all, [Number(names.at(-1)) + 1]: newInvoiceLine() });
  const remove = (name: string) => {
    const { [name]: _removed, ...rest } = all;
    change(rest);
  };
  return (
    <>
      {names.map((name, index) => (
        <FieldGroup
          key={name}
          title={`${pickLocalized('Ligne', 'Line')} ${index + 1}`}
          action={
            names.length > 1 && (
              <IconButton
                label={pickLocalized(`Retirer la ligne ${index + 1}`, `Remove line ${index + 1}`)}
                icon={<IcRoundDelete />}
                onPress={() => remove(name)}
              />
            )
          }
        >
          <FormPart name="lines">
            <FormPart name={name}>
              <FormItems items={questionsAbout(isDraft)} />
            </FormPart>
          </FormPart>
          <AgreedPrice {...parties} line={jsonMapOrEmpty(all[name])} />
        </FieldGroup>
      ))}
      <TextButton
        label={pickLocalized('Ajouter une prestation', 'Add a service')}
        icon={<IcRoundAdd />}
        onPress={addInvoiceLine}
      />
      {billed != null && <LabelValueLine label="Total" value={formatMinorFixed(billed, textOf(currency))} />}
    </>
  );
}
