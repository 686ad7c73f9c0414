import {
  cardCodeValidFor,
  cardPrefix,
  longestDocumentTitle,
  medicalDocumentTypes,
  type RecordProcedures,
} from '../../contract/record/record';
import type { Implementation } from '../engine/implementation';
import { drawPaperCode, plainCode } from '../engine/paper_code';
import { Refusal } from '../engine/refusal';
import { ownRecord } from '../permissions/own_record';
import { logAccess, mustReadRecord, mustReadTogether } from '../permissions/record_access';
import { recordSummary } from './summary';
import { rowsAfter, timelineOf } from './timeline';

export const recordProcedures: Implementation<RecordProcedures> = {
  record_overview: (_params, caller, tables, world) => recordSummary(world, ownRecord(caller, tables)),

  read_patient_timeline(params, caller, tables, world) {
    const { p_patient: patientId, p_purpose: purpose } = params;
    const look = { patientId, action: 'TIMELINE_READ', purpose } as const;
    // Whoever reads on looks once.
    (params.p_before === null ? mustReadRecord : mustReadTogether)(world, caller, look);
    const seesResults = caller.actsFor(patientId) || caller.caresFor(patientId, 'LAB_RESULTS');
    const rows = timelineOf(tables, patientId, seesResults);
    return rowsAfter(rows, params.p_before, params.p_before_id).slice(0, params.p_limit);
  },

  create_record_share({ p_minutes }, caller, tables, { clock }) {
    const { id: patientId } = ownRecord(caller, tables);
    const code = drawPaperCode();
    const expiresAt = clock.now({ minutes: Math.min(p_minutes, cardCodeValidFor) });
    tables.recordShares.insert({ patientId, code, expiresAt });
    return { qr: cardPrefix + code, expires_at: expiresAt };
  },

  open_record_share({ p_qr }, caller, tables, world) {
    caller.mustBeSignedIn();
    const typed = plainCode(p_qr.replace(cardPrefix, ''));
    const share = tables.recordShares.find(({ code }) => plainCode(code) === typed);
    const isOpen = share !== undefined && share.expiresAt > world.clock.now();
    if (!caller.isVerifiedProfessional()) {
      if (isOpen)
        logAccess(world, caller, { patientId: share.patientId, action: 'CARD_READ', refused: true });
      return { ok: false, reason: 'PROFESSIONAL_REQUIRED' };
    }
    if (!isOpen) return { ok: false, reason: 'INVITATION_INVALID_OR_EXPIRED' };
    logAccess(world, caller, { patientId: share.patientId, action: 'CARD_READ', itemId: share.id });
    const summary = recordSummary(world, tables.patients.mustGet(share.patientId));
    const joined = (...parts: (string | null)[]) => parts.filter(Boolean).join(' ');
    const [covid] = summary.covid_tests ?? [];
    return {
      ok: true,
      full_name: summary.full_name,
      photo_path: summary.photo_path,
      age: summary.age,
      record_number: summary.record_number,
      blood_group: summary.blood_group,
      blood_group_verified: summary.blood_group_verified,
      allergies: (summary.allergies ?? []).map(({ substance }) => substance),
      conditions: (summary.conditions ?? []).map(({ label }) => label),
      treatments: (summary.treatments ?? []).map(({ name, strength, dose }) =>
        [joined(name, strength), dose].filter(Boolean).join(' · '),
      ),
      insurance: (summary.insurance ?? [])
        .filter(({ status }) => status === 'ACTIVE')
        .map(({ insurer, member_number }) => joined(insurer, member_number)),
      covid_last: covid ? { result: covid.result, tested_on: covid.tested_on } : null,
      emergency_contact: summary.emergency_contact,
    };
  },

  my_medical_documents({ p_patient }, caller, tables, world) {
    const patientId = p_patient ?? ownRecord(caller, tables).id;
    mustReadRecord(world, caller, { patientId, action: 'DOCUMENTS_READ' });
    return tables.medicalDocuments
      .where((document) => document.patientId === patientId && document.status === 'ACTIVE')
      .map(({ path, title, type, createdAt }) => ({ path, title, type, created_at: createdAt }))
      .reverse();
  },

  add_medical_document(params, caller, tables, { clock, files }) {
    const patientId = params.p_patient ?? ownRecord(caller, tables).id;
    caller.mustActOrCareFor(patientId);
    const { p_path: path, p_type: type, p_sha256: sha256 } = params;
    if (!medicalDocumentTypes.some((each) => each === type)) throw new Refusal('DOCUMENT_TYPE_NOT_ACCEPTED');
    if (!path.startsWith(`${patientId}/`) || !files.find('medical-documents', path)) {
      throw new Refusal('DOCUMENT_FILE_NOT_FOUND');
    }
    // Asked again by somebody whom the first answer didn't reach.
    if (tables.medicalDocuments.find((document) => document.path === path)) return null;
    tables.medicalDocuments.insert({
      patientId,
      path,
      type,
      sha256,
      title: params.p_title.trim().slice(0, longestDocumentTitle),
      source: 'IMPORTED_DOCUMENT',
      status: 'ACTIVE',
      enteredByUserId: caller.userId,
      createdAt: clock.now(),
    });
    return null;
  },

  add_covid_test(params, caller, tables, { clock }) {
    tables.covidTests.insert({
      patientId: ownRecord(caller, tables).id,
      testedOn: params.p_tested_on,
      result: params.p_result,
      testType: params.p_test_type,
      hospitalized: params.p_result === 'POSITIVE' ? params.p_hospitalized : null,
      facility: params.p_facility,
      source: 'PATIENT_REPORTED',
      status: 'ACTIVE',
      enteredByUserId: caller.userId,
      createdAt: clock.now(),
    });
    return null;
  },
};
