/*
 * Holds what the staff procedures share: the check of who may manage a declaration, the writing of
 * its history, and the messages to managers and to the person concerned. The link between a
 * declaration and a user comes from linkedUserOf, so somebody who has declined counts as not
 * linked, both for the right to manage and for messages.
 */
import type { OtherTitleKey } from '../../../contract/connect/notification_title_key';
import type { StaffAction } from '../../../contract/facility/staff_declarations';
import { managersOf } from '../../account/managers';
import type { Caller } from '../../engine/caller';
import type { World } from '../../engine/world';
import { linkedUserOf } from './engagement';
import type { StaffDeclaration } from './tables';

type Declaration = Readonly<StaffDeclaration>;

/** Nobody decides about herself, also as a manager. */
export const mayManage = (caller: Caller, { tables }: World, declaration: Declaration): boolean =>
  caller.manages(declaration.organisationId) && linkedUserOf(tables, declaration) !== caller.userId;

/**
 * Gives back the declaration as it stood before any change, which callers use to check its status
 * and to spot a repeated request.
 */
export function mustManageDeclaration(caller: Caller, world: World, declarationId: string): Declaration {
  const declaration = world.tables.staffDeclarations.mustGet(declarationId);
  caller.must(mayManage(caller, world, declaration));
  return declaration;
}

export function writeStaffEvent(
  { tables, clock }: World,
  declarationId: string,
  userId: string,
  action: StaffAction,
  note: string | null = null,
): void {
  // A blank note is stored as null, so callers may pass what was typed without trimming it.
  tables.staffEvents.insert({ declarationId, action, note: note?.trim() || null, userId, at: clock.now() });
}

/** The tab of the facility's console where a declaration stands. */
export const tabOf = ({ inTraining }: Declaration): string => (inTraining ? 'trainees' : 'staff');

/** Tells everybody who manages the facility, except for whoever has done it. */
export function tellManagers(
  world: World,
  declaration: Declaration,
  titleKey: OtherTitleKey,
  except: string | null = null,
): void {
  const { id, organisationId } = declaration;
  const payload = { org_id: organisationId, declaration_id: id, tab: tabOf(declaration) };
  // With except left at null nobody is skipped.
  for (const userId of managersOf(world.tables, organisationId)) {
    if (userId !== except) world.notify(userId, { category: 'FACILITY_ADMIN', titleKey, payload });
  }
}

/**
 * Does nothing while no user is linked. The title is the same for each change, and the payload
 * says which declaration it concerns.
 */
export function tellPerson(world: World, declaration: Declaration): void {
  const userId = linkedUserOf(world.tables, declaration);
  const news = { category: 'FACILITY_ADMIN', titleKey: 'notifMyStaffDeclarationDecided' } as const;
  if (userId) world.notify(userId, { ...news, payload: { declaration_id: declaration.id } });
}
