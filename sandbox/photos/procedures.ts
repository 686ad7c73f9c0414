import { longestDescription, longestOpinion, type PhotoProcedures } from '../../contract/photos';
import { type Caller, isLetIn } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { ownRecord } from '../permissions/own_record';
import type { Tables } from '../tables';
import { isReviewer } from './photo_access';
import type { PhotoCase } from './tables';

/** The earlier ones stay below the last, each under its day. */
const betweenOpinions = '\n\n';

function mustBeOwnCase(caller: Caller, tables: Tables, caseId: string): PhotoCase {
  const photoCase = tables.photoCases.mustGet(caseId);
  caller.mustActFor(photoCase.patientId);
  return photoCase;
}

const photosOf = (tables: Tables, id: string) => tables.casePhotos.where(({ caseId }) => caseId === id);

const tellReviewer = (world: World, { id, reviewerUserId }: PhotoCase): void => {
  if (!reviewerUserId) return;
  const payload = { case_id: id };
  world.notify(reviewerUserId, { category: 'PHOTO_CASE', titleKey: 'notifPhotoCaseToReview', payload });
};

export const photoProcedures: Implementation<PhotoProcedures> = {
  create_photo_case({ p_area, p_body_site, p_description }, caller, tables, { clock }) {
    const { id: patientId } = ownRecord(caller, tables);
    const { id } = tables.photoCases.insert({
      patientId,
      status: 'OPEN',
      area: p_area,
      bodySite: p_body_site,
      description: p_description?.slice(0, longestDescription) ?? null,
      reviewerUserId: null,
      sentAt: null,
      reviewNote: null,
      reviewedAt: null,
      createdAt: clock.now(),
    });
    return id;
  },

  add_case_photo({ p_case, p_path: path, p_quality }, caller, tables, world) {
    const photoCase = mustBeOwnCase(caller, tables, p_case);
    // Asked again by somebody whom the first answer didn't reach.
    if (tables.casePhotos.find((photo) => photo.path === path)) return null;
    caller.must(photoCase.status !== 'CLOSED');
    const isInPlace = path.startsWith(`${photoCase.patientId}/${p_case}/`);
    if (!isInPlace || !world.files.find('dermatology-images', path)) throw new Refusal('PHOTO_NOT_FOUND');
    const takenAt = world.clock.now();
    tables.casePhotos.insert({ caseId: p_case, path, source: p_quality.source, takenAt });
    if (photoCase.status === 'AWAITING_REVIEW') tellReviewer(world, photoCase);
    return null;
  },

  send_photo_case({ p_case, p_reviewer }, caller, tables, world) {
    const { patientId, status, reviewerUserId } = mustBeOwnCase(caller, tables, p_case);
    if (status === 'AWAITING_REVIEW' && reviewerUserId === p_reviewer) return { ok: true };
    caller.must(status === 'OPEN' || status === 'REVIEWED');
    if (photosOf(tables, p_case).length === 0) return { ok: false, reason: 'PHOTO_REQUIRED' };
    const isDoctor = tables.professionals.get(p_reviewer)?.profession === 'DOCTOR';
    if (!isDoctor || !isLetIn(tables, world.clock, p_reviewer, patientId, 'DERMATOLOGY_IMAGES'))
      return { ok: false, reason: 'REVIEWER_NOT_IN_CARE_TEAM' };
    const sentAt = world.clock.now();
    const sent = { status: 'AWAITING_REVIEW', reviewerUserId: p_reviewer, sentAt } as const;
    tellReviewer(world, tables.photoCases.update(p_case, sent));
    return { ok: true };
  },

  review_photo_case({ p_case, p_note }, caller, tables, world) {
    const photoCase = tables.photoCases.mustGet(p_case);
    caller.must(isReviewer(caller, photoCase));
    const opinion = p_note.slice(0, longestOpinion);
    const { reviewNote: before, reviewedAt: day } = photoCase;
    const isSent = before === opinion || before?.startsWith(opinion + betweenOpinions);
    if (photoCase.status === 'REVIEWED' && isSent) return null;
    caller.must(photoCase.status === 'AWAITING_REVIEW');
    if (!opinion.trim()) throw new Refusal('REASON_REQUIRED');
    const reviewedAt = world.clock.now();
    const dated = before && day && `${world.clock.dayOf(day).split('-').reverse().join('/')}\n${before}`;
    const reviewNote = [opinion, dated].filter(Boolean).join(betweenOpinions);
    tables.photoCases.update(p_case, { status: 'REVIEWED', reviewNote, reviewedAt });
    world.notifySideOf(photoCase.patientId, {
      category: 'PHOTO_CASE',
      titleKey: 'notifPhotoCaseReviewed',
      payload: { case_id: p_case },
    });
    return null;
  },

  close_photo_case({ p_case }, caller, tables) {
    const { status } = mustBeOwnCase(caller, tables, p_case);
    caller.must(status !== 'AWAITING_REVIEW');
    tables.photoCases.update(p_case, { status: 'CLOSED' });
    return null;
  },

  photo_cases_to_review(_params, caller, tables) {
    caller.mustBeSignedIn();
    const mine = tables.photoCases
      .where((photoCase) => isReviewer(caller, photoCase))
      .sort((one, other) => (one.sentAt ?? '').localeCompare(other.sentAt ?? ''));
    // Who has waited longest comes first, and below them what has been answered last.
    const waiting = mine.filter(({ status }) => status === 'AWAITING_REVIEW');
    const answered = mine.filter(({ status }) => status === 'REVIEWED').reverse();
    return [...waiting, ...answered].map(({ id, patientId, area, status, bodySite, sentAt }) => ({
      case_id: id,
      area,
      status,
      patient_name: tables.patients.mustGet(patientId).fullName,
      body_site: bodySite,
      photos: photosOf(tables, id).length,
      sent_at: sentAt,
    }));
  },
};
