import type { RiskAnswers, RiskQuestion } from '../../contract/oncology/content';
import { seedId } from '../engine/seed_id';
import type { Words } from './tables';

interface Question {
  id: string;
  type: 'YES_NO' | 'MULTI' | 'SINGLE';
  text: Words;
  options?: readonly Words[];
}

interface Questionnaire {
  id: string;
  title: Words;
  summary: Words;
  questions: readonly Question[];
  /** The first whose answers were given counts; the last one always does. */
  guidance: readonly { if?: Readonly<Record<string, readonly string[]>>; message: Words }[];
}

const under40: Words = ['Moins de 40 ans', 'Under 40'];
const from40to49: Words = ['40 à 49 ans', '40 to 49'];
const from50: Words = ['50 ans ou plus', '50 or over'];
const under25: Words = ['Moins de 25 ans', 'Under 25'];
const never: Words = ['Jamais', 'Never'];
const longAgo: Words = ['Il y a plus de 5 ans', 'More than 5 years ago'];
const unknown: Words = ['Je ne sais pas', "I don't know"];
const breastChanges: readonly Words[] = [
  ['Peau qui se creuse ou rougit', 'Skin that dimples or turns red'],
  ['Mamelon rentré depuis peu', 'Nipple recently turned inwards'],
  ['Liquide ou sang qui coule du mamelon', 'Fluid or blood from the nipple'],
];

/** In French, whatever language somebody has answered in. */
const names = (options: readonly Words[]) => options.map(([french]) => french);

export const questionnaires: readonly Questionnaire[] = [
  {
    id: seedId('questionnaire breast'),
    title: ['Mes seins', 'My breasts'],
    summary: ['Quatre questions, une minute.', 'Four questions, one minute.'],
    questions: [
      {
        id: 'age',
        type: 'SINGLE',
        text: ['Quel âge avez-vous ?', 'How old are you?'],
        options: [under40, from40to49, from50],
      },
      {
        id: 'lump',
        type: 'YES_NO',
        text: [
          'Avez-vous senti une boule dans un sein ou sous un bras ?',
          'Have you felt a lump in a breast or under an arm?',
        ],
      },
      {
        id: 'changes',
        type: 'MULTI',
        text: ['Avez-vous remarqué un de ces changements ?', 'Have you noticed any of these changes?'],
        options: breastChanges,
      },
      {
        id: 'family',
        type: 'YES_NO',
        text: [
          'Votre mère, une sœur ou une fille a-t-elle eu un cancer du sein ?',
          'Has your mother, a sister or a daughter had breast cancer?',
        ],
      },
    ],
    guidance: [
      {
        if: { lump: ['yes'], changes: names(breastChanges) },
        message: [
          "Montrez ce changement à un médecin dans les prochains jours. Le plus souvent, ce n'est pas un cancer, mais il faut un examen.",
          'Show this change to a doctor in the next few days. Most often it is not cancer, but it has to be examined.',
        ],
      },
      {
        if: { family: ['yes'] },
        message: [
          'Parlez à un médecin du cancer du sein dans votre famille. Il vous dira quels examens sont utiles, et à partir de quand.',
          'Tell a doctor about the breast cancer in your family. They will say which examinations are useful, and from when.',
        ],
      },
      {
        if: { age: names([from50]) },
        message: [
          'Demandez à un médecin si une mammographie est utile pour vous.',
          'Ask a doctor whether mammography is useful for you.',
        ],
      },
      {
        message: [
          "Vos réponses n'appellent pas d'examen particulier. Montrez à un médecin tout changement de vos seins.",
          'Your answers call for no particular examination. Show a doctor any change in your breasts.',
        ],
      },
    ],
  },
  {
    id: seedId('questionnaire cervix'),
    title: ["Le col de l'utérus", 'The cervix'],
    summary: ['Le dépistage est-il utile pour vous ?', 'Is screening useful for you?'],
    questions: [
      {
        id: 'age',
        type: 'SINGLE',
        text: ['Quel âge avez-vous ?', 'How old are you?'],
        options: [under25, ['25 à 29 ans', '25 to 29'], ['30 à 49 ans', '30 to 49'], from50],
      },
      {
        id: 'bleeding',
        type: 'YES_NO',
        text: [
          'Saignez-vous après un rapport sexuel, entre les règles ou après la ménopause ?',
          'Do you bleed after sex, between periods or after the menopause?',
        ],
      },
      {
        id: 'screened',
        type: 'SINGLE',
        text: ['De quand date votre dernier dépistage ?', 'When was your last screening?'],
        options: [never, longAgo, ['Il y a 5 ans ou moins', '5 years ago or less'], unknown],
      },
    ],
    guidance: [
      {
        if: { bleeding: ['yes'] },
        message: [
          "Montrez-vous à un médecin dans les prochains jours. Ces saignements ont souvent une autre cause qu'un cancer, mais il faut un examen.",
          'See a doctor in the next few days. Such bleeding often has another cause than cancer, but it has to be examined.',
        ],
      },
      {
        if: { age: names([under25]) },
        message: [
          'Le dépistage commence à 30 ans, ou à 25 ans si vous vivez avec le VIH. Demandez si le vaccin est possible pour vous.',
          'Screening starts at 30, or at 25 if you live with HIV. Ask whether the vaccine is possible for you.',
        ],
      },
      {
        if: { screened: names([never, longAgo, unknown]) },
        message: [
          'Demandez un dépistage à un médecin ou à une sage-femme : il est utile dès 30 ans, et dès 25 ans si vous vivez avec le VIH.',
          'Ask a doctor or a midwife for screening: it is useful from 30, and from 25 if you live with HIV.',
        ],
      },
      {
        message: [
          'Votre dépistage est récent. Demandez au centre qui l’a fait quand le refaire.',
          'Your screening is recent. Ask the centre that did it when to repeat it.',
        ],
      },
    ],
  },
];

export const questionsIn = ({ questions }: Questionnaire, language: 0 | 1): RiskQuestion[] =>
  questions.map(({ id, type, text, options }) => ({
    id,
    type,
    text: text[language],
    options: options?.map((option) => option[language]) ?? null,
  }));

const chosen = (answers: RiskAnswers, id: string): string[] => [answers[id] ?? []].flat();

/** Whether every question is answered that has to be, and with what it offers. */
export const isAnswered = ({ questions }: Questionnaire, answers: RiskAnswers): boolean =>
  Object.keys(answers).every((id) => questions.some((question) => question.id === id)) &&
  questions.every(({ id, type, options }) => {
    const offered = type === 'YES_NO' ? ['yes', 'no'] : (options?.flat() ?? []);
    const given = chosen(answers, id);
    return given.every((each) => offered.includes(each)) && (type === 'MULTI' || given.length === 1);
  });

/** 0 for French, 1 for English: what is offered is also what is sent. */
export function languageOf({ questions }: Questionnaire, answers: RiskAnswers): 0 | 1 {
  const given = questions.flatMap(({ id }) => chosen(answers, id));
  const options = questions.flatMap((question) => question.options ?? []);
  return options.some(([french, english]) => french !== english && given.includes(english)) ? 1 : 0;
}

/** What to do next; never a diagnosis, a score or a probability. */
export function guidanceFor({ questions, guidance }: Questionnaire, answers: RiskAnswers): Words {
  const options = questions.flatMap((question) => question.options ?? []);
  const inFrench = (answer: string) => options.find((option) => option.includes(answer))?.[0] ?? answer;
  const fits = (wanted: Readonly<Record<string, readonly string[]>>) =>
    Object.entries(wanted).some(([id, any]) =>
      chosen(answers, id).some((answer) => any.includes(inFrench(answer))),
    );
  const rule = guidance.find((each) => each.if === undefined || fits(each.if));
  return rule?.message ?? ['', ''];
}
