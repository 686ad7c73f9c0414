import type { AiOutputRow, AiTask, Orientation } from '../../contract/assistant';
import type { Tables } from '../tables';
import { prepareHandover } from '../transport/missions';

const wishToDie =
  /mourir|suicid|me tuer|en finir|plus (envie de )?vivre|me faire (du )?mal|want to die|kill myself|end my life|hurt myself/;

const violence =
  /(me|m'a|m'ont|nous) (frapp|bat|tap[ea]|viol|etrangl|menac)|coups de (mon|ma|son)|violee?\b|(beats?|hits?|raped?|rapes|threatens?) me/;

/** What a text is searched for, without accents, and where each find leads; the gravest come first. */
const signs: readonly [found: RegExp, name: string, leadsTo: Orientation][] = [
  [wishToDie, 'Envie de mourir', 'EMERGENCY'],
  [violence, 'Violence', 'EMERGENCY'],
  [/poitrine|chest/, 'Douleur dans la poitrine', 'EMERGENCY'],
  [/respir|etouff|breath|chok/, 'Difficulté à respirer', 'EMERGENCY'],
  [/(est|devient|levres|visage|is|turning|lips) (tout |toute )?(bleu|blue)/, 'Peau bleue', 'EMERGENCY'],
  [/saigne|hemorragie|(crach|vomi|touss)\w* du sang|bleed|(cough|vomit)\w* blood/, 'Saignement', 'EMERGENCY'],
  [
    /convuls|inconscient|evanoui|ne (se reveille|reagit|repond) p|unconscious|seizure/,
    'Perte de connaissance',
    'EMERGENCY',
  ],
  [
    /empoisonn|intoxiqu|avale (un|une|du|de la|des|de l'|trop) ?|javel|(tout|toute) (la |le |une )?(boite|plaquette|flacon)|tous (les|mes) (comprimes|cachets)|poison|overdose|bleach|(whole|all the|all my) (box|pack|pills|tablets)/,
    'Empoisonnement',
    'EMERGENCY',
  ],
  [/serpent|snake/, 'Morsure de serpent', 'EMERGENCY'],
  [/paralys|visage (tombe|de travers)|ne (vois|voit|parle|sens|sent) plus|stroke/, 'Paralysie', 'EMERGENCY'],
  [/\b(boules?|grosseurs?|nodules?|lumps?)\b/, 'Boule', 'SEE_DOCTOR_SOON'],
  [/fievre|fever/, 'Fièvre', 'SEE_DOCTOR_SOON'],
  [/vomi/, 'Vomissements', 'SEE_DOCTOR_SOON'],
  [/diarrhee|diarrhoea|diarrhea/, 'Diarrhée', 'SEE_DOCTOR_SOON'],
  [
    /traitement|medicament|ordonnance|treatment|medicine/,
    'Question sur un traitement',
    'CONTACT_YOUR_DOCTOR',
  ],
  [/compte rendu|examen|bilan|report|exam/, 'Question sur un examen', 'CONTACT_YOUR_DOCTOR'],
  [/toux|tousse|cough/, 'Toux', 'SELF_CARE_ADVICE'],
  [/tete|headache/, 'Mal de tête', 'SELF_CARE_ADVICE'],
  [/fatigue|tired/, 'Fatigue', 'SELF_CARE_ADVICE'],
];

const advice: Record<Orientation, string> = {
  EMERGENCY: 'Ce que vous décrivez peut être grave et ne doit pas attendre.',
  SEE_DOCTOR_SOON: 'Buvez souvent, reposez-vous et faites-vous examiner dans les deux jours.',
  CONTACT_YOUR_DOCTOR: 'Votre médecin connaît votre dossier : notez vos questions et posez-les-lui.',
  SELF_CARE_ADVICE: 'Reposez-vous, buvez de l’eau et notez ce qui change. Consultez si cela dure.',
};

const notUnderstood =
  'Je ne peux pas juger de cela, et ne vous donne donc aucun conseil. Parlez-en à un professionnel de santé.';

const comfort =
  'Vous n’êtes pas seul avec cela. Demandez de l’aide maintenant : appelez les secours, ou quelqu’un de confiance qui reste auprès de vous.';

const protection =
  'Ce n’est pas votre faute, et personne n’a le droit de vous faire cela. Allez là où vous êtes en sécurité, et parlez-en à quelqu’un de confiance. En danger, ou blessée, appelez de l’aide maintenant. Un médecin peut vous soigner et écrire ce qu’il a vu.';

const examination =
  'Souvent ce n’est rien de grave, mais une boule doit être examinée, même sans douleur. Prenez rendez-vous avec un médecin cette semaine.';

/** What is said about some signs, in place of the general words. */
const ownAnswers: Record<string, string> = {
  'Envie de mourir': comfort,
  Violence: protection,
  Boule: examination,
};

function readSigns(text: string) {
  const plain = text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('’', "'");
  const found = signs.filter(([pattern]) => pattern.test(plain));
  const orientation = found[0]?.[2] ?? 'CONTACT_YOUR_DOCTOR';
  const [since] = /(depuis|since|for) [^,.;?!]+/i.exec(text) ?? [];
  return { names: found.map(([, name]) => name), orientation, since: since ?? null };
}

/** A conversation's answer, made from the words of the question. */
function answerQuestion(question: string) {
  const { names, orientation, since } = readSigns(question);
  const ownAnswer = ownAnswers[names[0] ?? ''];
  return {
    answer: ownAnswer ?? (names.length > 0 ? advice[orientation] : notUnderstood),
    structured_symptoms: names.map((symptom) => ({ symptom, since })),
    orientation,
    questions_to_ask_doctor: ownAnswer ? [] : names.map((name) => `${name} : que dois-je surveiller ?`),
  };
}

/** What a page gives along, put in order. */
function explainData(input: string) {
  const { names, orientation } = readSigns(input);
  const parts = input.split(/[\n;.]+/).flatMap((part) => part.trim() || []);
  return {
    summary:
      parts.length === 0 ? 'Rien à lire : rien ne peut en être dit.' : `Éléments lus : ${parts.length}.`,
    // A warning stands before the details.
    alerts: names,
    orientation,
    items: parts.map((part) => ({ observations: part })),
    questions_to_ask_doctor: ['Que dois-je surveiller ?', 'Quand dois-je revenir ?'],
  };
}

/** What a photo case still lacks, by its id. The photos themselves are never looked at. */
function helpWithPhotos({ photoCases, casePhotos }: Tables, id: string) {
  const { bodySite, description } = photoCases.get(id) ?? {};
  const photos = casePhotos.where(({ caseId }) => caseId === id);
  return {
    photo_tips: [
      ...(photos.length < 2 ? ['Ajoutez une photo de près et une de plus loin.'] : []),
      'Reprenez la même distance et la même lumière la prochaine fois.',
    ],
    details_to_add: [
      ...(bodySite ? [] : ["L'endroit exact sur le corps."]),
      ...(description ? [] : ['Depuis quand, et ce qui a changé.']),
      'Fièvre, douleur ou démangeaisons, s’il y en a.',
    ],
    orientation: 'CONTACT_YOUR_DOCTOR' satisfies Orientation,
  };
}

function contentFor(tables: Tables, task: AiTask, input: string): Record<string, unknown> {
  if (task === 'SYMPTOM_STRUCTURING') return answerQuestion(input);
  if (task === 'PREHOSPITAL_HANDOVER') return prepareHandover(tables, input);
  return task === 'PHOTO_CASE_HELP' ? helpWithPhotos(tables, input) : explainData(input);
}

/** Stands in for a model, and is marked as such. */
export const simulatedAnswer = (content: Record<string, unknown>, explanation: string): AiOutputRow => ({
  content,
  explanation,
  limitations: 'Une simulation ne remplace ni un examen ni un avis médical.',
  urgent_orientation: content.orientation === 'EMERGENCY',
  is_simulated: true,
});

/** Simple rules over the text. */
export const simulateOutput = (tables: Tables, task: AiTask, input: string | null): AiOutputRow =>
  simulatedAnswer(
    contentFor(tables, task, input ?? ''),
    'Réponse composée à partir des mots de votre texte.',
  );
