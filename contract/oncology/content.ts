/** What the medical committee has checked and published, and questionnaires that lead to the right door. */
export interface OncologyContentProcedures {
  onco_published: {
    params: { p_kind: OncologyContentKind; p_lang: 'fr' | 'en'; p_q: string | null };
    answer: OncologyContentItem[] | null;
  };
  /** What the signed-in person has marked, of every kind. */
  onco_favorites: { params: { p_lang: 'fr' | 'en' }; answer: OncologyContentItem[] | null };
  onco_favorite_set: { params: { p_content: string; p_on: boolean }; answer: null };
  onco_assess: {
    params: {
      p_questionnaire: string;
      p_patient: string | null;
      /** By the question's id; the choices of a "MULTI" question in the order in which they were made. */
      p_answers: RiskAnswers;
      p_add_to_record: boolean;
    };
    answer: RiskGuidance;
  };
}

export type OncologyContentKind =
  'EDUCATION' | 'FAQ' | 'GLOSSARY' | 'PREVENTION' | 'CAMPAIGN' | 'SCREENING' | 'QUESTIONNAIRE';

export interface OncologyContentItem {
  id: string;
  kind: OncologyContentKind;
  title: string;
  summary: string | null;
  body: string | null;
  category: string | null;
  favorite: boolean;
  details: OncologyContentDetails | null;
  cancer_types: string[] | null;
  media_url: string | null;
  source_title: string | null;
  source_url: string | null;
  author_name: string | null;
  validated_by: string | null;
  validated_at: string | null;
  /** A calendar day. */
  review_due: string | null;
}

/** The days and the place of a campaign, or the questions of a questionnaire. */
export interface OncologyContentDetails {
  starts_on: string | null;
  ends_on: string | null;
  place: string | null;
  questions: RiskQuestion[] | null;
}

export interface RiskQuestion {
  id: string;
  /** "YES_NO", "MULTI", or another one for a single choice. */
  type: string;
  text: string;
  /** What is shown and sent alike. */
  options: string[] | null;
}

export type RiskAnswers = Record<string, string | string[]>;

export interface RiskGuidance {
  message: string;
  source_title: string | null;
  validated_by: string | null;
  /** It stands in the patient's record now. */
  saved: boolean;
}
