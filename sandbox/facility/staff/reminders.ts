/*
 * Goes through all staff declarations by day and passes on what their managers should hear:
 * information awaited too long, engagements near or past their end, and papers to renew. Each
 * reminder is worked out afresh from the current state, and its key is built from the title, the
 * declaration and what it is about.
 */
import type { OtherTitleKey } from '../../../contract/connect/notification_title_key';
import { renewalNotice, traineeNotice } from '../../../contract/facility/staff';
import { isPeriodOver } from '../../engine/at_work';
import { isNight } from '../../engine/night';
import type { World } from '../../engine/world';
import { remind } from '../reminders';
import { isOpen } from './engagement';
import { tabOf } from './events';
import { endsWithin } from './figures';
import { papersOf, stateOf } from './papers';
import type { StaffDeclaration } from './tables';

/** In days: how long information may be awaited. */
const patience = 7;

/**
 * The second part goes into the key given to remind, so a new end date or a later request for
 * information makes a new key.
 */
type Reminder = [titleKey: OtherTitleKey, about: string];

function remindersOf(world: World, declaration: Readonly<StaffDeclaration>): Reminder[] {
  const { clock } = world;
  const { id, status, statusSince, inTraining, ends_on: endsOn } = declaration;
  const reminders: Reminder[] = [];
  if (status === 'INFO_REQUESTED' && statusSince < clock.now({ days: -patience })) {
    reminders.push(['notifStaffInfoPending', statusSince]);
  }
  if (endsWithin(world, declaration, inTraining ? traineeNotice : renewalNotice)) {
    reminders.push([inTraining ? 'notifTraineeEnding' : 'notifStaffRenewal', String(endsOn)]);
    // Once more when it has closed what was open to her.
    if (!inTraining && isPeriodOver(clock, declaration)) {
      // The suffix keeps this key apart from the one pushed just above for the same end date.
      reminders.push(['notifStaffRenewal', `${endsOn} closed`]);
    }
  }
  for (const paper of papersOf(world, id)) {
    if (isOpen(declaration) && stateOf(world, paper) === 'TO_RENEW') {
      reminders.push(['notifStaffDocExpiring', paper.id]);
    }
  }
  return reminders;
}

/** Tells the managers of everything that comes to its end or has waited for too long. */
export function remindOfStaff(world: World): void {
  // Leaving at night marks nothing as done, so what is still due turns up again in a daytime run.
  if (isNight(world)) return;
  for (const declaration of world.tables.staffDeclarations.all()) {
    for (const [titleKey, about] of remindersOf(world, declaration)) {
      remind(world, declaration.organisationId, `${titleKey} ${declaration.id} ${about}`, titleKey, {
        declaration_id: declaration.id,
        tab: tabOf(declaration),
      });
    }
  }
}
