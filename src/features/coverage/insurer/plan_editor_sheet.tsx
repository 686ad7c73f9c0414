import { type PublishedCoverage, planCurrency, serviceCategories } from '../../../../contract/coverage/plans';
import { callAppRpc } from '../../../core/backend/backend';
import type { AnswersTo } from '../../../core/form/answers';
import { FormDialog } from '../../../core/form/form_dialog';
import { usePickLocalized } from '../../../core/text/language';
import { toMinorUnits } from '../../../core/text/money';
import { explainInsurer, insurerPlansProvider } from './insurer_plans';
import { planQuestions } from './plan_questions';

type Answers = AnswersTo<typeof planQuestions>;

/** What is paid of each kind of care that somebody has ticked. */
const coverageIn = (answers: Answers): PublishedCoverage[] =>
  serviceCategories
    .filter((category) => answers[`${category}_included`])
    .map((category) => ({
      category,
      percent: answers[`${category}_percent`] ?? 0,
      preauthorization: answers[`${category}_preauthorization`],
    }));

export const planIn = (organisationId: string, answers: Answers) => ({
  p_org: organisationId,
  p_name: answers.name,
  p_description: answers.description,
  p_premium_minor: toMinorUnits(answers.premium ?? 0),
  p_currency: planCurrency,
  p_period: answers.period,
  p_waiting_days: answers.waiting ?? 0,
  p_max_dependants: answers.dependants ?? 0,
  p_payment_terms: answers.payment,
  p_coverage: coverageIn(answers),
});

const usualShares = Object.fromEntries(serviceCategories.map((category) => [`${category}_percent`, 80]));

/** Publishes a plan, which members then find in the catalogue; it closes with true. */
export function PlanEditorSheet({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="insurance plan"
      about={organisationId}
      stays
      title={pickLocalized('Nouvelle offre', 'New plan')}
      saveLabel={pickLocalized("Publier l'offre", 'Publish the plan')}
      questions={planQuestions}
      start={{ waiting: 0, dependants: 0, ...usualShares }}
      explain={explainInsurer}
      save={async function publishInsurancePlan(answers, { createOnce }) {
        await createOnce(
          {
            list: insurerPlansProvider(organisationId),
            rowsOf: (plans) => plans,
            isSame: (row, sent) =>
              row.name === sent.p_name &&
              row.premium_minor === sent.p_premium_minor &&
              row.period === sent.p_period,
            create: (sent: ReturnType<typeof planIn>) => callAppRpc('publish_insurance_offer', sent),
          },
          planIn(organisationId, answers),
        );
        return true;
      }}
    />
  );
}
