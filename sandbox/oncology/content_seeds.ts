/*
 * Fills the oncology content table with texts in French and English, campaigns, questionnaires and
 * one glossary entry. Each list runs through the same helper, which supplies a published,
 * validated row and lets the caller override single fields. The dates are offsets from the world's
 * clock, so whether a campaign is over doesn't depend on the day the seeds run. Questionnaires are
 * stored under their own ids, because the procedures in contents.ts use the id to find the
 * questions that belong to a content row.
 */
import type { OncologyContentKind } from '../../contract/oncology/content';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { questionnaires } from './questionnaires';
import type { OncologyContent, Words } from './tables';

/**
 * French stands first and English second in each pair, as placeOf in contents.ts expects; swapping
 * them would show the wrong language without any error. The same constant serves as a tag for
 * several rows, so that they all carry the same wording.
 */
const breast: Words = ['Cancer du sein', 'Breast cancer'];
const cervix: Words = ["Cancer du col de l'utérus", 'Cervical cancer'];
/**
 * Headings for the EDUCATION texts. The search reads the category too, so a word of the heading
 * finds the texts under it.
 */
const treatment: Words = ['Pendant le traitement', 'During treatment'];
const understand: Words = ['Comprendre', 'Understand'];

/** A fact sheet of the World Health Organization. */
const factSheet = (name: string, french: string, english: string): OncologyContent['source'] => ({
  title: [`Organisation mondiale de la santé, ${french}`, `World Health Organization, ${english}`],
  url: [
    `https://www.who.int/fr/news-room/fact-sheets/detail/${name}`,
    `https://www.who.int/news-room/fact-sheets/detail/${name}`,
  ],
});
/**
 * The first argument is the last part of the address and is the same in both languages; only the
 * prefix before it differs. The two others are shown after the name of the organisation.
 */
const aboutCancer = factSheet('cancer', 'Cancer', 'Cancer');
const aboutBreast = factSheet('breast-cancer', 'Cancer du sein', 'Breast cancer');
const aboutCervix = factSheet('cervical-cancer', "Cancer du col de l'utérus", 'Cervical cancer');
const aboutVaccine = factSheet(
  'human-papilloma-virus-and-cancer',
  'Papillomavirus humain et cancer',
  'Human papillomavirus and cancer',
);

/**
 * Category and source have to be given, even when the category is null, so that a new text can't
 * leave them out by mistake. Cancer types may be missing; the row then gets the empty list of the
 * defaults, which stands for no particular cancer.
 */
type Text = Pick<OncologyContent, 'title' | 'summary' | 'body' | 'category' | 'source'> & {
  kind: OncologyContentKind;
  cancerTypes?: Words[];
};

/**
 * Bodies are plain text: a blank line parts the paragraphs, and bullets are ordinary characters.
 * The French title goes into the id of the row, so correcting it gives the row a new id, and
 * favourites or kept assessments that name the old one no longer match. Both languages have to say
 * the same, above all in ages and in the fever that calls for help, since a reader sees only one
 * of them.
 */
const texts: Text[] = [
  {
    kind: 'EDUCATION',
    category: understand,
    title: ["Qu'est-ce qu'un cancer ?", 'What is cancer?'],
    summary: [
      'Des cellules qui se multiplient sans contrôle. Trouvé tôt, il se soigne souvent mieux.',
      'Cells that multiply out of control. Found early, it can often be treated better.',
    ],
    body: [
      "Notre corps est fait de cellules qui naissent et meurent. Dans un cancer, des cellules anormales se multiplient sans s'arrêter. Elles peuvent former une boule, la tumeur, et atteindre d'autres parties du corps.\n\nToutes les tumeurs ne sont pas des cancers. Seul un examen, le plus souvent une biopsie, permet de le savoir.\n\nMontrez à un médecin ce qui change et ne passe pas : une boule, une plaie qui ne guérit pas, un saignement inhabituel, une toux ou une perte de poids sans raison.",
      'Our body is made of cells that are born and die. In cancer, abnormal cells keep multiplying. They can form a lump, the tumour, and reach other parts of the body.\n\nNot every tumour is cancer. Only an examination, most often a biopsy, can tell.\n\nShow a doctor whatever changes and stays: a lump, a wound that does not heal, unusual bleeding, a cough or weight loss without a reason.',
    ],
    source: aboutCancer,
  },
  {
    kind: 'EDUCATION',
    category: understand,
    title: ['Les signes du cancer du sein', 'Signs of breast cancer'],
    summary: [
      'Les changements à montrer à un médecin, même sans douleur.',
      'Changes to show a doctor, even when nothing hurts.',
    ],
    body: [
      'Montrez à un médecin :\n• une boule dans le sein ou sous le bras, même sans douleur ;\n• un sein qui change de taille ou de forme ;\n• une peau qui se creuse, rougit ou ressemble à une peau d’orange ;\n• un mamelon qui rentre, ou un liquide ou du sang qui en coule.\n\nLa plupart des boules ne sont pas des cancers. Mais chacune doit être examinée.',
      'Show a doctor:\n• a lump in the breast or under the arm, even when it does not hurt;\n• a breast that changes in size or shape;\n• skin that dimples, turns red or looks like orange peel;\n• a nipple that turns inwards, or fluid or blood coming from it.\n\nMost lumps are not cancer. But each one has to be examined.',
    ],
    cancerTypes: [breast],
    source: aboutBreast,
  },
  {
    kind: 'EDUCATION',
    category: treatment,
    title: ['Vivre avec la chimiothérapie', 'Living with chemotherapy'],
    summary: [
      'Les effets les plus fréquents, et quand appeler tout de suite.',
      'The most common effects, and when to call at once.',
    ],
    body: [
      'La chimiothérapie attaque les cellules qui se multiplient vite. Elle touche donc aussi des cellules saines : fatigue, nausées, chute des cheveux et bouche douloureuse sont fréquentes, et passent le plus souvent après le traitement.\n\nElle affaiblit aussi la défense contre les infections. Une fièvre de 38 °C ou plus, ou des frissons, est une urgence : appelez votre équipe ou allez aux urgences tout de suite, même la nuit.\n\nNe prenez aucun autre médicament ni aucune plante sans en parler à votre équipe.',
      'Chemotherapy attacks cells that multiply fast. So it also reaches healthy ones: tiredness, nausea, hair loss and a sore mouth are common, and mostly pass after treatment.\n\nIt also weakens your defence against infections. A fever of 38 °C or more, or shivering, is an emergency: call your team or go to the emergency department at once, even at night.\n\nTake no other medicine and no herbs without talking to your team.',
    ],
    source: aboutCancer,
  },
  {
    kind: 'FAQ',
    category: null,
    title: ['Le cancer est-il contagieux ?', 'Is cancer contagious?'],
    summary: ['Non.', 'No.'],
    body: [
      "Non. On n'attrape pas un cancer en touchant, en embrassant ou en soignant quelqu'un. Certains virus qui se transmettent, comme le papillomavirus et l'hépatite B, peuvent causer un cancer des années plus tard. Contre ces deux virus, il existe un vaccin.",
      'No. Nobody catches cancer by touching, kissing or caring for someone. Some viruses that do spread, such as the papillomavirus and hepatitis B, can cause cancer years later. There is a vaccine against both of them.',
    ],
    source: aboutCancer,
  },
  {
    kind: 'FAQ',
    category: null,
    title: ['Un cancer peut-il guérir ?', 'Can cancer be cured?'],
    summary: ["Oui, beaucoup, surtout s'ils sont trouvés tôt.", 'Yes, many can, above all when found early.'],
    body: [
      "Beaucoup de cancers guérissent s'ils sont trouvés tôt et bien soignés. Quand un cancer ne peut pas guérir, un traitement peut le ralentir et soulager. Demandez à votre médecin ce que vise le vôtre.",
      'Many cancers can be cured when they are found early and treated well. When a cancer cannot be cured, treatment can slow it down and bring relief. Ask your doctor what yours is meant to do.',
    ],
    source: aboutCancer,
  },
  {
    kind: 'PREVENTION',
    category: ['Vaccins', 'Vaccines'],
    title: ['Le vaccin contre le papillomavirus', 'The papillomavirus vaccine'],
    summary: [
      "Il protège du cancer du col de l'utérus. Les filles le reçoivent de 9 à 14 ans.",
      'It protects against cervical cancer. Girls receive it from 9 to 14 years.',
    ],
    body: [
      "Presque tous les cancers du col de l'utérus viennent d'un papillomavirus, qui se transmet par les rapports sexuels. Le vaccin protège le mieux quand il est fait avant les premiers rapports, de 9 à 14 ans.\n\nUne femme vaccinée a quand même besoin du dépistage.",
      'Nearly all cervical cancers come from a papillomavirus, which spreads through sex. The vaccine protects best when given before the first sexual contact, from 9 to 14 years.\n\nA vaccinated woman still needs screening.',
    ],
    cancerTypes: [cervix],
    source: aboutVaccine,
  },
  {
    kind: 'PREVENTION',
    category: ['Chaque jour', 'Every day'],
    title: ['Sans tabac, avec peu ou pas d’alcool', 'No tobacco, little or no alcohol'],
    summary: [
      'Le tabac est la première cause de cancer que nous pouvons éviter.',
      'Tobacco is the main cause of cancer that we can avoid.',
    ],
    body: [
      'Arrêter de fumer aide à tout âge. Le tabac à chiquer donne aussi des cancers. Moins on boit d’alcool, plus le risque baisse. Bouger chaque jour et manger des légumes et des fruits aide aussi.',
      'Stopping smoking helps at any age. Chewing tobacco causes cancer too. The less alcohol, the lower the risk. Moving every day and eating vegetables and fruit help as well.',
    ],
    source: aboutCancer,
  },
  {
    kind: 'SCREENING',
    category: null,
    title: ["Dépister le cancer du col de l'utérus", 'Screening for cervical cancer'],
    summary: [
      'Dès 30 ans, et dès 25 ans pour une femme qui vit avec le VIH.',
      'From 30 years, and from 25 for a woman living with HIV.',
    ],
    body: [
      'Le dépistage cherche le virus, ou des cellules qui pourraient devenir un cancer. On peut alors les soigner avant. Il se fait même quand tout va bien.\n\nDès 30 ans, un test du papillomavirus se refait tous les 5 à 10 ans. Une femme qui vit avec le VIH commence à 25 ans et le refait tous les 3 à 5 ans.',
      'Screening looks for the virus, or for cells that could turn into cancer. They can then be treated in time. It is done even when all is well.\n\nFrom 30 years, a papillomavirus test is repeated every 5 to 10 years. A woman living with HIV starts at 25 and repeats it every 3 to 5 years.',
    ],
    cancerTypes: [cervix],
    source: aboutCervix,
  },
  {
    kind: 'SCREENING',
    category: null,
    title: ['La mammographie', 'Mammography'],
    summary: [
      'Une radio des seins. Demandez à un médecin si elle est utile pour vous.',
      'An X-ray of the breasts. Ask a doctor whether it is useful for you.',
    ],
    body: [
      'La mammographie peut montrer un cancer trop petit pour être senti. Elle est surtout proposée entre 50 et 69 ans, plus tôt quand une mère ou une sœur a eu un cancer du sein.\n\nUne boule ou un autre changement se montre à un médecin tout de suite, à tout âge.',
      'Mammography can show a cancer too small to be felt. It is mostly offered between 50 and 69 years, earlier when a mother or sister has had breast cancer.\n\nShow a lump or another change to a doctor straight away, at any age.',
    ],
    cancerTypes: [breast],
    source: aboutBreast,
  },
];

/**
 * The place is one text for both languages. The start is counted in days from today and may be
 * negative; the length counts the first day too. The first campaign is still to come and can
 * already be seen, since only the last day is checked. The second ended 40 days ago, so it is in
 * the table but not in the published list.
 */
const campaigns: [name: Words, summary: Words, place: string, startsIn: number, days: number][] = [
  [
    ["Dépistage gratuit du col de l'utérus", 'Free cervical screening'],
    [
      "Sans rendez-vous, de 8 h à 15 h. Apportez votre pièce d'identité.",
      'No appointment, from 8 a.m. to 3 p.m. Bring your identity document.',
    ],
    'Hôpital Elikya, Gombe',
    5,
    12,
  ],
  [
    ['Journée du cancer du sein', 'Breast cancer day'],
    ['Examen des seins par une infirmière.', 'Breast examination by a nurse.'],
    'Centre de santé Bolingo, Masina',
    -40,
    1,
  ],
];

/**
 * Used for the single entry that is seeded without approval, at the end of the function.
 */
const waitingTerm: Words = ['Biopsie', 'Biopsy'];

/** Information in both languages; the glossary still waits for the committee. */
export function seedOncologyContents({ tables, clock }: World): void {
  // The spread comes last, so whatever a caller passes replaces the default above it, including
  // the id and the status. Without an id of its own, a row gets one made from its kind and French
  // title; two rows of one kind with the same French title would therefore share an id. By default
  // a row was validated 60 days ago and is due for review in 305 days, which makes 365 days
  // between the two, in line with the year that an approval grants.
  const add = ({
    kind,
    title,
    ...more
  }: Pick<OncologyContent, 'kind' | 'title'> & Partial<OncologyContent>) =>
    tables.oncologyContents.insert({
      id: seedId(`oncology ${kind} ${title[0]}`),
      kind,
      title,
      status: 'PUBLISHED',
      summary: null,
      body: null,
      category: null,
      cancerTypes: [],
      campaign: null,
      source: null,
      authorName: null,
      validatedAt: clock.now({ days: -60 }),
      reviewDue: clock.today({ days: 305 }),
      ...more,
    });
  // The author is a mere name on the row, not a link to an account. Campaigns, questionnaires and
  // the glossary entry keep the default of null.
  for (const text of texts) add({ ...text, authorName: 'Dr Kiala Divine' });
  // The number of days is needed only to work out the last day; the row itself keeps just the two
  // dates and the place.
  for (const [title, summary, place, startsIn, days] of campaigns) {
    // One is taken off because the first day counts. Starting in 5 days and lasting 12, a campaign
    // runs from day 5 to day 16; starting at -40 and lasting 1, it begins and ends on day -40.
    // Inside the arrow function, days is the offset being turned into a date and hides the length
    // of the campaign.
    const [startsOn, endsOn] = [startsIn, startsIn + days - 1].map((days) => clock.today({ days }));
    // Destructuring a mapped array doesn't prove to the compiler that both dates are there; the
    // test does, and two offsets always give two entries.
    if (startsOn && endsOn) add({ kind: 'CAMPAIGN', title, summary, campaign: { startsOn, endsOn, place } });
  }
  // The id has to be the questionnaire's own, not one made from the title: itemOf and onco_assess
  // look the questions up by it. The source hangs on the order of the list: the first
  // questionnaire gets the fact sheet on breast cancer, and each one after it gets the one on
  // cervical cancer. Putting another in front would change the sources.
  for (const { id, title, summary } of questionnaires) {
    add({
      id,
      kind: 'QUESTIONNAIRE',
      title,
      summary,
      source: id === questionnaires[0]?.id ? aboutBreast : aboutCervix,
    });
  }
  // These three values undo the defaults of an approved row. With IN_REVIEW the entry stays out of
  // the published list and turns up among the subjects of the committee's decision, which sets all
  // three when it approves.
  add({
    kind: 'GLOSSARY',
    title: waitingTerm,
    summary: [
      "On prélève un petit morceau de tissu pour l'examiner au microscope.",
      'A small piece of tissue is taken and examined under a microscope.',
    ],
    status: 'IN_REVIEW',
    validatedAt: null,
    reviewDue: null,
  });
}
