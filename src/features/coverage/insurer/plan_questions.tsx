import { type ServiceCategory, serviceCategories } from '../../../../contract/coverage/plans';
import { shortestText } from '../../../../contract/written_texts';
import type { JsonMap } from '../../../core/backend/json_map';
import { useFormField, useFormResult } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { parseDecimalField } from '../../../core/text/numbers';
import type { Wording } from '../../../core/text/wording';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { premiumPeriods } from '../coverage_words';
import { amountProblem, countQuestion, termsQuestion } from '../written_amounts';
import { CoverageLineField } from './coverage_line_field';
import styles from './plan_questions.module.css';

const noShare: Wording = ['Indiquez une part entre 0 et 100.', 'Enter a share between 0 and 100.'];

const includes = (category: ServiceCategory) => (values: JsonMap) => values[`${category}_included`] === true;

const isTicked = (value: unknown): boolean => value === true;
const readShare = (value: unknown): number | null => parseDecimalField(textOf(value));

/** An empty share is none; one that can't be read would be none as well, and nobody would see it. */
const shareProblems =
  (category: ServiceCategory) =>
  (values: JsonMap): Problems => {
    const name = `${category}_percent`;
    const typed = textOf(values[name]).trim();
    const share = readShare(typed);
    const isWrong = typed !== '' && !(share != null && share >= 0 && share <= 100);
    return isWrong && includes(category)(values) ? { [name]: noShare } : {};
  };

/** What a plan pays of one kind of care; the first of the three answers draws all of them. */
const questionsAbout = <Category extends ServiceCategory>(category: Category) =>
  [
    {
      kind: 'own',
      name: `${category}_included`,
      read: isTicked,
      view: <CoverageLineField category={category} />,
    },
    {
      kind: 'own',
      name: `${category}_percent`,
      read: readShare,
      view: null,
      problems: shareProblems(category),
    },
    { kind: 'own', name: `${category}_preauthorization`, read: isTicked, view: null },
  ] as const satisfies Questions;

/** The least that a plan consists of. */
const isIncomplete = (values: JsonMap): boolean =>
  textOf(values.name).trim().length < shortestText ||
  !(Number(parseDecimalField(textOf(values.premium))) > 0) ||
  !serviceCategories.some((category) => includes(category)(values));

const incomplete: Wording = [
  'Indiquez le nom, la prime et au moins une garantie.',
  'Enter the name, the premium and at least one coverage.',
];

function WhatIsMissing() {
  const { error } = useFormField('coverage');
  const isStillMissing = useFormResult(isIncomplete);
  if (!error || !isStillMissing) return null;
  // Where nothing is ticked no field is wrong that the form could lead to.
  return (
    <div tabIndex={-1} data-invalid="true">
      <ErrorBanner message={error} />
    </div>
  );
}

function CoverageTitle() {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.coverage}>
      <SectionTitle title={pickLocalized('Garanties', 'Coverage')} />
    </div>
  );
}

export const planQuestions = [
  { kind: 'text', name: 'name', label: ["Nom de l'offre", 'Plan name'] },
  termsQuestion('description', 'Description'),
  {
    kind: 'row',
    items: [
      { kind: 'decimal', name: 'premium', label: ['Prime (USD)', 'Premium (USD)'], check: amountProblem },
      {
        kind: 'select',
        name: 'period',
        label: ['Période', 'Period'],
        options: premiumPeriods,
        assumed: 'MONTHLY',
      },
    ],
  },
  {
    kind: 'row',
    items: [
      countQuestion('whole', 'waiting', ['Délai de carence (jours)', 'Waiting period (days)']),
      countQuestion('whole', 'dependants', ['Personnes à charge (max.)', 'Dependants (max.)']),
    ],
  },
  termsQuestion('payment', ['Modalités de paiement de la prime', 'Premium payment terms']),
  { kind: 'own', view: <CoverageTitle /> },
  ...serviceCategories.flatMap(questionsAbout),
  {
    kind: 'own',
    name: 'coverage',
    view: <WhatIsMissing />,
    problems: (values: JsonMap): Problems => (isIncomplete(values) ? { coverage: incomplete } : {}),
  },
] as const satisfies Questions;
