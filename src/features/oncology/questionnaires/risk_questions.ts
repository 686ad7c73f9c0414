import type { OncologyContentItem, RiskAnswers, RiskQuestion } from '../../../../contract/oncology/content';
import type { JsonMap } from '../../../core/backend/json_map';
import type { CodeOptions, FormItem } from '../../../core/form/form_item';

const yesAndNo: CodeOptions = { yes: ['Oui', 'Yes'], no: ['Non', 'No'] };

const questionsOf = ({ details }: Pick<OncologyContentItem, 'details'>): RiskQuestion[] =>
  details?.questions ?? [];

/** Under which name the form keeps an answer. */
const nameOf = ({ id }: RiskQuestion): string => `answer ${id}`;

/** A choice is known by its place, so that it stays the same in the other language. */
const codeOf = (place: number): string => `choice ${place}`;

const optionsOf = ({ type, options }: RiskQuestion): CodeOptions =>
  type === 'YES_NO'
    ? yesAndNo
    : Object.fromEntries((options ?? []).map((option, place) => [codeOf(place), option]));

/** The form of a questionnaire that the backend has sent. */
export const riskFormItems = (questionnaire: Pick<OncologyContentItem, 'details'>): FormItem[] =>
  questionsOf(questionnaire).map((question) => {
    const asked = { name: nameOf(question), label: question.text, options: optionsOf(question) };
    return question.type === 'MULTI'
      ? { ...asked, kind: 'chips' }
      : { ...asked, kind: 'select', look: 'chips', required: true };
  });

/** What is sent: for each choice its words, and an empty list where nothing applies. */
export function riskAnswersOf(
  questionnaire: Pick<OncologyContentItem, 'details'>,
  answers: JsonMap,
): RiskAnswers {
  const sent: RiskAnswers = {};
  for (const question of questionsOf(questionnaire)) {
    const wordsOf = (code: unknown) =>
      question.type === 'YES_NO'
        ? [String(code)]
        : (question.options ?? []).filter((_, place) => codeOf(place) === code);
    const answer = answers[nameOf(question)];
    const chosen = [answer ?? []].flat().flatMap(wordsOf);
    if (question.type === 'MULTI') sent[question.id] = chosen;
    else if (chosen[0] !== undefined) sent[question.id] = chosen[0];
  }
  return sent;
}

/** Where several things can apply, none has to. */
export const isComplete = (questionnaire: Pick<OncologyContentItem, 'details'>, answers: JsonMap): boolean =>
  questionsOf(questionnaire).every(
    (question) => question.type === 'MULTI' || Boolean(answers[nameOf(question)]),
  );
