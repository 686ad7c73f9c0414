/*
 * Keeps the papers of a declaration: the rules of their bucket, the adding of a paper whose file
 * is already uploaded, and its acceptance or refusal. A paper starts as TO_VERIFY and leaves that
 * status by a review or by being replaced. The file has to be in the store before its row is
 * added.
 */
import type { StaffDeclarationProcedures } from '../../../contract/facility/staff_declarations';
import { shortestText } from '../../../contract/written_texts';
import type { Implementation } from '../../engine/implementation';
import { Refusal } from '../../engine/refusal';
import type { BucketRules } from '../../engine/storage/bucket_rules';
import { isOpen, linkedUserOf } from './engagement';
import { mustManageDeclaration, writeStaffEvent } from './events';
import { rulesFor } from './rules';

export const staffBuckets = {
  'staff-documents': {
    contentTypes: ['application/pdf', 'image/png', 'image/jpeg'],
    mayAdd: (caller, owner) => caller.manages(owner),
    // Somebody who does not manage the facility is followed from the path to the paper, to its
    // declaration and to the linked person. A file that no row names yet can therefore be read by
    // managers only.
    mayRead(caller, owner, path, { tables }) {
      if (caller.manages(owner)) return true;
      const paper = tables.staffDocuments.find(({ filePath }) => filePath === path);
      const declaration = tables.staffDeclarations.get(paper?.declarationId);
      return (
        caller.userId !== null &&
        declaration !== undefined &&
        linkedUserOf(tables, declaration) === caller.userId
      );
    },
  },
} satisfies Record<string, BucketRules>;

type DocumentProcedures = Pick<StaffDeclarationProcedures, 'add_staff_document' | 'review_staff_document'>;

export const staffDocumentProcedures: Implementation<DocumentProcedures> = {
  add_staff_document({ p_declaration, p }, caller, tables, world) {
    const declaration = mustManageDeclaration(caller, world, p_declaration);
    const { staffDocuments } = tables;
    // The path tells a repeat from a new paper. It is checked before isOpen, so a repeat still
    // succeeds when the declaration was closed in between.
    const isThere = staffDocuments.find(({ filePath }) => filePath === p.file_path);
    // Sent again, because the first answer was lost.
    if (isThere?.declarationId === p_declaration) return null;
    if (!isOpen(declaration)) throw new Refusal('ALREADY_DECIDED', 409);
    // The closing slash matters: without it the folder of declaration 12 would also match files of
    // declaration 123.
    const folder = `${declaration.organisationId}/${declaration.id}/`;
    if (!p.file_path.startsWith(folder) || !world.files.find('staff-documents', p.file_path)) {
      throw new Refusal('DOCUMENT_FILE_NOT_FOUND');
    }
    // A requirement has to be among the rules for this declaration; null stands for a paper that
    // no rule asks for.
    const rule = rulesFor(tables, declaration).find(({ id }) => id === p.requirement_id);
    caller.must(p.requirement_id === null || rule !== undefined);
    const label = p.label.trim() || (rule?.labelFr ?? 'Autre pièce');
    // The old paper must belong to the same declaration. Its row stays, marked REPLACED.
    if (p.replaces_id !== null) {
      caller.must(staffDocuments.mustGet(p.replaces_id).declarationId === p_declaration);
      staffDocuments.update(p.replaces_id, { status: 'REPLACED' });
    }
    const userId = caller.mustBeSignedIn();
    staffDocuments.insert({
      declarationId: p_declaration,
      ruleId: rule?.id ?? null,
      label,
      reference: p.reference.trim() || null,
      issuer: p.issuer.trim() || null,
      issuedOn: p.issued_on,
      expiresOn: p.expires_on,
      status: 'TO_VERIFY',
      filePath: p.file_path,
      uploadedAt: world.clock.now(),
      uploadedByUserId: userId,
      reviewedByUserId: null,
      reviewNote: null,
    });
    writeStaffEvent(world, p_declaration, userId, 'DOCUMENT_ADDED', label);
    return null;
  },

  review_staff_document({ p_document, p_accept, p_note }, caller, tables, world) {
    const paper = tables.staffDocuments.mustGet(p_document);
    mustManageDeclaration(caller, world, paper.declarationId);
    const reviewNote = p_note?.trim() || null;
    // Only a refusal needs a reason; an acceptance may come without a note.
    if (!p_accept && (reviewNote ?? '').length < shortestText) throw new Refusal('REASON_REQUIRED');
    const status = p_accept ? 'ACCEPTED' : 'REJECTED';
    // Has to precede the status check: accepting twice with the same note returns quietly, while
    // refusing an accepted paper gets the 409.
    if (paper.status === status && paper.reviewNote === reviewNote) return null;
    if (paper.status !== 'TO_VERIFY') throw new Refusal('ALREADY_DECIDED', 409);
    const userId = caller.mustBeSignedIn();
    tables.staffDocuments.update(p_document, { status, reviewNote, reviewedByUserId: userId });
    const action = p_accept ? 'DOCUMENT_ACCEPTED' : 'DOCUMENT_REJECTED';
    // The event names the paper, as in 'Diplôme : illisible', or 'Diplôme' alone without a note.
    writeStaffEvent(
      world,
      paper.declarationId,
      userId,
      action,
      [paper.label, reviewNote].filter(Boolean).join(' : '),
    );
    return null;
  },
};
