/*
 * Serves cancer information to signed-in callers, keeps their favourites, assesses questionnaires
 * and lets the committee approve what waits. Lists pass through the same check for publication and
 * the same conversion to one language, so an unapproved text or a finished campaign appears in
 * neither of them. An assessment can also be kept in a patient's record, for which the caller has
 * to be allowed to act for that patient.
 */
import type { OncologyContentItem, OncologyContentProcedures } from '../../contract/oncology/content';
import type { Caller } from '../engine/caller';
import type { Clock } from '../engine/clock';
import type { Decision, Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { plainText } from '../geo/zones/plain_text';
import type { Tables } from '../tables';
import { guidanceFor, isAnswered, languageOf, questionnaires, questionsIn } from './questionnaires';
import type { OncologyContent } from './tables';

const committee = 'Comité médical de Tuvela';

/** In which place of a pair of texts a language stands. */
export const placeOf = (language: 'fr' | 'en'): 0 | 1 => (language === 'en' ? 1 : 0);

/** Approved, and a campaign only until its last day. */
const isPublished = ({ status, campaign }: Readonly<OncologyContent>, clock: Clock): boolean =>
  status === 'PUBLISHED' && (campaign === null || campaign.endsOn >= clock.today());

/**
 * Reduces each pair of texts to one language and adds what depends on the caller, the favourite
 * mark. Details are filled only for a campaign or a questionnaire; the fields of the other kind
 * are then null.
 */
function itemOf(
  { oncologyFavourites }: Tables,
  { userId }: Caller,
  content: Readonly<OncologyContent>,
  language: 0 | 1,
): OncologyContentItem {
  const { id, kind, campaign, source } = content;
  const questionnaire = questionnaires.find((each) => each.id === id);
  return {
    id,
    kind,
    title: content.title[language],
    summary: content.summary?.[language] ?? null,
    body: content.body?.[language] ?? null,
    category: content.category?.[language] ?? null,
    favorite:
      oncologyFavourites.find((each) => each.userId === userId && each.contentId === id) !== undefined,
    details:
      campaign || questionnaire
        ? {
            starts_on: campaign?.startsOn ?? null,
            ends_on: campaign?.endsOn ?? null,
            place: campaign?.place ?? null,
            questions: questionnaire ? questionsIn(questionnaire, language) : null,
          }
        : null,
    cancer_types: content.cancerTypes.map((type) => type[language]),
    media_url: null,
    source_title: source?.title[language] ?? null,
    source_url: source?.url[language] ?? null,
    author_name: content.authorName,
    validated_by: committee,
    validated_at: content.validatedAt,
    review_due: content.reviewDue,
  };
}

export const oncologyContentProcedures: Implementation<OncologyContentProcedures> = {
  onco_published({ p_kind, p_lang, p_q }, caller, tables, { clock }) {
    caller.mustBeSignedIn();
    const words = plainText(p_q ?? '').split(' ');
    // The search runs after the conversion, so it finds only words of the language asked for.
    return tables.oncologyContents
      .where((content) => content.kind === p_kind && isPublished(content, clock))
      .map((content) => itemOf(tables, caller, content, placeOf(p_lang)))
      .filter(({ title, summary, body, category, cancer_types }) => {
        const said = plainText([title, summary, body, category, ...(cancer_types ?? [])].join(' '));
        // Each word has to occur somewhere, in any order and also as part of a longer word: "can"
        // finds "cancer". An empty search is split into one empty word, which every text includes,
        // so nothing is filtered out.
        return words.every((word) => said.includes(word));
      });
  },

  onco_favorites({ p_lang }, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    // A favourite outlives its campaign: the mark stays in the table, and only the list leaves it
    // out.
    return tables.oncologyFavourites
      .where((favourite) => favourite.userId === userId)
      .reverse()
      .map(({ contentId }) => tables.oncologyContents.mustGet(contentId))
      .filter((content) => isPublished(content, clock))
      .map((content) => itemOf(tables, caller, content, placeOf(p_lang)));
  },

  onco_favorite_set({ p_content: contentId, p_on }, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    caller.must(isPublished(tables.oncologyContents.mustGet(contentId), clock));
    const { oncologyFavourites } = tables;
    // Looking first makes a repeated request harmless: marking twice inserts one row, and
    // unmarking what isn't marked removes nothing.
    const marked = oncologyFavourites.find((each) => each.userId === userId && each.contentId === contentId);
    if (p_on && !marked) oncologyFavourites.insert({ userId, contentId });
    if (!p_on && marked) oncologyFavourites.remove(marked.id);
    return null;
  },

  onco_assess(sent, caller, tables, { clock }) {
    const { p_questionnaire: contentId, p_patient: patientId, p_answers: answers } = sent;
    caller.mustBeSignedIn();
    // Without a patient, anyone signed in may get an assessment, but nothing is kept of it.
    if (patientId !== null) caller.mustActFor(patientId);
    const questionnaire = questionnaires.find(({ id }) => id === contentId);
    const content = tables.oncologyContents.mustGet(contentId);
    if (!questionnaire || !isPublished(content, clock)) throw new Refusal('FORBIDDEN');
    if (!isAnswered(questionnaire, answers)) throw new Refusal('FIELDS_MISSING');

    // The language comes from the answers, as the request has no parameter for it.
    const language = languageOf(questionnaire, answers);
    const message = guidanceFor(questionnaire, answers)[language];
    if (sent.p_add_to_record && patientId !== null) {
      const title = content.title[language];
      // The answer to the first try was lost.
      const hasArrived = tables.riskAssessments.find(
        (kept) =>
          kept.patientId === patientId &&
          kept.contentId === contentId &&
          kept.message === message &&
          kept.createdAt > clock.now({ minutes: -10 }),
      );
      // The same patient, questionnaire and message within ten minutes count as one attempt. Kept
      // at 10:00 and sent again at 10:05, it is found, as 10:00 is later than 9:55; at 10:10 it is
      // inserted anew, as the comparison is strict.
      if (!hasArrived)
        tables.riskAssessments.insert({ patientId, contentId, title, message, createdAt: clock.now() });
    }
    // A repeated request is told that it was saved too, since the row is there from the first.
    return {
      message,
      source_title: content.source?.title[language] ?? null,
      validated_by: committee,
      saved: sent.p_add_to_record && patientId !== null,
    };
  },
};

/** What the medical committee does. */
export const oncologyContentDecisions: Record<string, Decision> = {
  publish_oncology_content: {
    title: 'Approve a piece of information about cancer',
    subjects: ({ oncologyContents }) =>
      oncologyContents
        .where(({ status }) => status === 'IN_REVIEW')
        .map(({ id, kind, title }) => ({ id, label: `${kind}: ${title[1]}` })),
    // Approval starts the year until the next review.
    decide: (id, { tables, clock }) =>
      void tables.oncologyContents.update(id, {
        status: 'PUBLISHED',
        validatedAt: clock.now(),
        reviewDue: clock.today({ years: 1 }),
      }),
  },
};
