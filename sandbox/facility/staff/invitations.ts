/*
 * Ties a staff declaration to a user account, from either side: a manager links the account
 * suggested for the declaration, or the person claims it with the invite code. Both paths go
 * through linkAccount, the first asking for PENDING and the second for CONFIRMED, then write a
 * staff event and bring access up to date. A claim also tells the managers, while a link notifies
 * the person only if her confirmation is awaited.
 */
import type { StaffDeclarationProcedures } from '../../../contract/facility/staff_declarations';
import type { Implementation } from '../../engine/implementation';
import { plainCode } from '../../engine/paper_code';
import { Refusal } from '../../engine/refusal';
import { engagementOf, isOpen, keepAccessCurrent, linkAccount, linkedUserOf } from './engagement';
import { mustManageDeclaration, tellManagers, writeStaffEvent } from './events';
import { suggestedUserOf } from './who';

type InvitationProcedures = Pick<StaffDeclarationProcedures, 'link_staff_profile' | 'claim_staff_invitation'>;

export const staffInvitationProcedures: Implementation<InvitationProcedures> = {
  link_staff_profile({ p_declaration, p_user }, caller, tables, world) {
    const declaration = mustManageDeclaration(caller, world, p_declaration);
    const linkedUserId = linkedUserOf(tables, declaration);
    // Stands before the check for an open declaration, so repeating a link succeeds even on a
    // closed one and writes no second event.
    if (linkedUserId === p_user) return null;
    if (linkedUserId !== null || !isOpen(declaration)) throw new Refusal('ALREADY_DECIDED', 409);
    caller.must(suggestedUserOf(tables, declaration) === p_user);
    if (!linkAccount(world, declaration, p_user, 'PENDING')) throw new Refusal('ALREADY_LINKED', 409);
    writeStaffEvent(world, p_declaration, caller.mustBeSignedIn(), 'ACCOUNT_LINKED');
    keepAccessCurrent(world, p_declaration);
    const linked = tables.staffDeclarations.mustGet(p_declaration);
    if (engagementOf(tables, linked)?.status === 'PENDING') {
      world.notify(p_user, { category: 'AFFILIATION', titleKey: 'notifAffiliationToConfirm' });
    }
    return null;
  },

  claim_staff_invitation({ p_code }, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    const code = plainCode(p_code);
    // Both codes pass through plainCode, so they are compared in the same form.
    const declaration = tables.staffDeclarations.find(({ inviteCode }) => plainCode(inviteCode) === code);
    // The account of an organisation is nobody who could work there.
    const isPerson = !tables.organisations.find(({ ownerUserId }) => ownerUserId === userId);
    // An unknown code, a closed declaration and an organisation's account get one and the same
    // refusal, so the answer doesn't tell which it was.
    if (!declaration || !isOpen(declaration) || !isPerson) throw new Refusal('INVITATION_INVALID_OR_EXPIRED');
    const organization = tables.organisations.get(declaration.organisationId)?.legalName ?? null;
    const engagement = engagementOf(tables, declaration);
    if (engagement) {
      if (engagement.userId !== userId) throw new Refusal('INVITATION_INVALID_OR_EXPIRED');
      // Claiming again after confirmation gives the same answer, without a second event or notice.
      if (engagement.status !== 'PENDING') return { organization };
      tables.affiliations.update(engagement.id, { status: 'CONFIRMED' });
    } else if (!linkAccount(world, declaration, userId, 'CONFIRMED')) {
      throw new Refusal('ALREADY_LINKED', 409);
    }
    writeStaffEvent(world, declaration.id, userId, 'INVITATION_ACCEPTED');
    keepAccessCurrent(world, declaration.id);
    tellManagers(world, declaration, 'notifStaffInvitationAccepted', userId);
    return { organization };
  },
};
