import type { PhotoTables } from '../../contract/photos';
import type { Views } from '../engine/implementation';
import { mayReadCase } from './photo_access';

export const photoViews: Views<PhotoTables> = {
  /** The patient's side lists its cases; a doctor reads the one that she names, and it stands in the log. */
  clinical_photo_cases(caller, tables, world, wanted) {
    const named = wanted('id');
    const isNamedReadable = named !== null && mayReadCase(world, caller, named);
    return tables.photoCases
      .where(({ id, patientId }) => (id === named ? isNamedReadable : caller.actsFor(patientId)))
      .map((photoCase) => ({
        id: photoCase.id,
        patient_id: photoCase.patientId,
        status: photoCase.status,
        area: photoCase.area,
        body_site: photoCase.bodySite,
        description: photoCase.description,
        review_note: photoCase.reviewNote,
        reviewed_at: photoCase.reviewedAt,
        created_at: photoCase.createdAt,
        clinical_photos: () =>
          tables.casePhotos
            .where(({ caseId }) => caseId === photoCase.id)
            .map(({ id, path, takenAt }) => ({ id, storage_path: path, taken_at: takenAt })),
      }));
  },
};
