import { type ServiceCategory, serviceCategories } from '../../../../contract/coverage/plans';
import { shortestText } from '../../../../contract/written_texts';
import type { JsonMap } from '../../../core/backend/json_map';
import { useFormField, useFormResult } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { parseDecimalField } from '../../../core/text/numbers';
import { frenchText, type Wording, wordingIn } from '../../../core/text/wording';
import { unclearAmount } from '../../../core/text/written_number';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { planCoverageCategory, premiumPeriods } from '../coverage_words';
import { countQuestion, termsQuestion } from '../written_amounts';

const noShare: Wording = ['Indiquez une part entre 0 et 100.', 'Enter a share between 0 and 100.'];

function mustBeShare(typed: string): Wording | null {
  const share = parseDecimalField(typed);
  return share !== null && share >= 0 && share <= 100 ? null : noShare;
}

const mustCost = (typed: string): Wording | null =>
  unclearAmount(typed) ??
  (Number(parseDecimalField(typed)) > 0
    ? null
    : ['Indiquez une prime supérieure à 0.', 'Enter a premium above 0.']);

const includes = (category: ServiceCategory) => (values: JsonMap) => values[`${category}_included`] === true;

/** The share and the approval of a kind of care, once the plan pays for it. */
function questionsAbout<Category extends ServiceCategory>(category: Category) {
  const care = planCoverageCategory(category);
  const about = (french: string, english: string): Wording => [
    `${frenchText(care)} : ${french}`,
    `${wordingIn('en', care)}: ${english}`,
  ];
  return [
    { kind: 'consent', name: `${category}_included`, label: care },
    {
      kind: 'decimal',
      name: `${category}_percent`,
      label: about('part couverte', 'share covered'),
      unit: '%',
      check: mustBeShare,
      when: includes(category),
    },
    {
      kind: 'consent',
      name: `${category}_preauthorization`,
      label: about('avec accord préalable', 'with prior approval'),
      when: includes(category),
    },
  ] as const satisfies Questions;
}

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
  return <SectionTitle title={pickLocalized('Garanties', 'Coverage')} />;
}

export const planQuestions = [
  {
    kind: 'text',
    name: 'name',
    label: ["Nom de l'offre", 'Plan name'],
    required: true,
    fewest: shortestText,
  },
  termsQuestion('description', 'Description'),
  {
    kind: 'row',
    items: [
      {
        kind: 'decimal',
        name: 'premium',
        label: ['Prime (USD)', 'Premium (USD)'],
        required: true,
        check: mustCost,
      },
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
