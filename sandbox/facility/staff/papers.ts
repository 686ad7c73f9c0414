/*
 * Works out how the papers of a declaration stand today and sets them against the rules that apply
 * to it. Dates are judged at reading time, so EXPIRED and TO_RENEW follow from the clock and not
 * from the stored status. The checklist has one entry for each rule, and the missing papers are
 * the entries that isLacking picks out.
 */
import {
  type ChecklistEntry,
  isLacking,
  type StaffDocumentState,
} from '../../../contract/facility/staff_declarations';
import type { World } from '../../engine/world';
import { isOpen } from './engagement';
import { rulesFor } from './rules';
import type { StaffDeclaration, StaffDocument } from './tables';

/** In days before the end of a paper: when a new one is asked for. */
const renewalNotice = 30;

/** How a paper stands today. */
export function stateOf(
  { clock }: World,
  { status, expiresOn }: Readonly<StaffDocument>,
): StaffDocumentState {
  if (status !== 'ACCEPTED' || expiresOn === null) return status;
  // An accepted paper that ended yesterday is EXPIRED, one that ends today or in 30 days is
  // TO_RENEW, and one that ends in 31 days is still ACCEPTED.
  if (expiresOn < clock.today()) return 'EXPIRED';
  return expiresOn <= clock.today({ days: renewalNotice }) ? 'TO_RENEW' : 'ACCEPTED';
}

export const papersOf = ({ tables }: World, declarationId: string) =>
  tables.staffDocuments.where((paper) => paper.declarationId === declarationId);

/** Those that a manager has yet to look at; of whoever has left, nobody has to. */
export const papersToVerify = (world: World, declaration: Readonly<StaffDeclaration>) =>
  isOpen(declaration) ? papersOf(world, declaration.id).filter(({ status }) => status === 'TO_VERIFY') : [];

export function checklistOf(world: World, declaration: Readonly<StaffDeclaration>): ChecklistEntry[] {
  // Replaced papers go first, or findLast could choose one of them over the paper that counts. Of
  // several left for one rule, the last in table order wins.
  const papers = papersOf(world, declaration.id).filter(({ status }) => status !== 'REPLACED');
  return rulesFor(world.tables, declaration).map((rule) => {
    const paper = papers.findLast(({ ruleId }) => ruleId === rule.id);
    return {
      requirement_id: rule.id,
      code: rule.code,
      label_fr: rule.labelFr,
      label_en: rule.labelEn,
      mandatory: rule.mandatory,
      state: paper ? stateOf(world, paper) : 'MISSING',
      legal_status: rule.legalStatus,
      internal: rule.organisationId !== null,
      expires_on: paper?.expiresOn ?? null,
      review_note: paper?.reviewNote ?? null,
      document_id: paper?.id ?? null,
    };
  });
}

export const missingPapers = (world: World, declaration: Readonly<StaffDeclaration>): ChecklistEntry[] =>
  checklistOf(world, declaration).filter(isLacking);
