import type { PhotoCaseStatus, PhotoSource } from '../../contract/photos';
import { Table } from '../engine/table';

/** What a patient shows of one problem, and a doctor's opinion on it. */
export interface PhotoCase {
  id: string;
  patientId: string;
  status: PhotoCaseStatus;
  area: string;
  bodySite: string | null;
  description: string | null;
  /** The one doctor who may see it; with each sending the patient chooses anew. */
  reviewerUserId: string | null;
  sentAt: string | null;
  reviewNote: string | null;
  reviewedAt: string | null;
  createdAt: string;
}

export interface CasePhoto {
  id: string;
  caseId: string;
  path: string;
  source: PhotoSource;
  takenAt: string;
}

export const createPhotoTables = () => ({
  photoCases: new Table<PhotoCase>(),
  casePhotos: new Table<CasePhoto>(),
});
