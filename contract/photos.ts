import type { Verdict } from './refusal_code';

/** In characters. */
export const longestDescription = 1000;
export const longestOpinion = 2000;

export interface PhotoProcedures {
  /** Answers the id of the new case, which belongs to the caller's own record. */
  create_photo_case: {
    params: { p_area: string; p_body_site: string | null; p_description: string | null };
    answer: string;
  };
  /** The file lies in the bucket "dermatology-images" already. */
  add_case_photo: { params: { p_case: string; p_path: string; p_quality: PhotoQuality }; answer: null };
  send_photo_case: { params: { p_case: string; p_reviewer: string }; answer: Verdict };
  review_photo_case: { params: { p_case: string; p_note: string }; answer: null };
  close_photo_case: { params: { p_case: string }; answer: null };
  /** Those that patients have sent to the caller, in the order in which they are shown. */
  photo_cases_to_review: { answer: PhotoCaseToReviewRow[] | null };
}

export interface PhotoTables {
  clinical_photo_cases: PhotoCaseRow;
}

export type PhotoSource = 'CAMERA' | 'GALLERY';

export interface PhotoQuality {
  checklist_confirmed: true;
  source: PhotoSource;
}

export type PhotoCaseStatus = 'OPEN' | 'AWAITING_REVIEW' | 'REVIEWED' | 'CLOSED';

export interface PhotoCaseRow {
  id: string;
  patient_id: string;
  status: PhotoCaseStatus;
  /** Such as "SKIN" or "EYE". */
  area: string;
  body_site: string | null;
  description: string | null;
  /** The doctor's opinion. */
  review_note: string | null;
  reviewed_at: string | null;
  created_at: string;
  clinical_photos(): CasePhotoRow[];
}

export interface CasePhotoRow {
  id: string;
  /** In the bucket "dermatology-images", below the patient and the case. */
  storage_path: string;
  taken_at: string;
}

export interface PhotoCaseToReviewRow {
  case_id: string;
  area: string;
  status: PhotoCaseStatus;
  patient_name: string | null;
  body_site: string | null;
  /** How many there are. */
  photos: number;
  sent_at: string | null;
}
