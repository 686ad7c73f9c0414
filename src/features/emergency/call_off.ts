import { forNobodyElse } from '../../core/backend/live_token';
import { signedInUserId } from '../../core/backend/stored_session';
import { showMessageSnack } from '../../core/navigation/snack';
import { outboxRefusal } from '../../core/offline/outbox_refusal';
import { untilNextTry } from '../../core/platform/network';
import { pickLocalized } from '../../core/text/language';
import {
  type EmergencyAlert,
  isForSelf,
  keepNews,
  mayStillGoOut,
  noteEndRead,
  readKeptAlert,
} from './emergency_alert';
import { EmergencyService, type EmergencyTriggerResult } from './emergency_service';

/**
 * The emergency that an alert without an answer has raised, if it has arrived. Asking by its identifier would raise one
 * that hasn't, and send somebody for nothing: so that is done only where there is one which this phone doesn't know.
 */
async function findArrived(alert: EmergencyAlert): Promise<EmergencyTriggerResult | null> {
  // Nobody has an emergency whose session has ended, as far as the backend can tell.
  signedInUserId();
  const open = await forNobodyElse()(EmergencyService.readOpenEmergencies());
  // Only now: another one may have gone out with the same network.
  const latest = await readKeptAlert();
  const others = [latest, ...(latest?.others ?? [])].filter(
    (each) => each?.clientEventId !== alert.clientEventId,
  );
  const known = others.map((each) => each?.result?.eventId);
  if (open.every((id) => known.includes(id))) return null;
  if (others.some((each) => each?.mayHaveArrived && mayStillGoOut(each)))
    throw new Error('It may be that of another one');
  return EmergencyService.triggerEmergency(alert.category, alert.clientEventId, isForSelf(alert), null);
}

/** Answers what can't be called off any more, since somebody is there. */
async function callOffOnce(alert: EmergencyAlert): Promise<EmergencyTriggerResult | null> {
  const result = alert.result ?? (await findArrived(alert));
  if (!result) return null;
  try {
    await EmergencyService.cancelEmergencyRequest(result.eventId);
    return null;
  } catch (failure) {
    if (outboxRefusal(failure) == null) throw failure;
    return result;
  }
}

async function callOffUntilAnswered(alert: EmergencyAlert): Promise<EmergencyTriggerResult | null> {
  const { clientEventId: id } = alert;
  const hers = forNobodyElse();
  for (;;) {
    try {
      const result = await callOffOnce(alert);
      if (result) {
        void keepNews(id, { result, isTakenBack: false });
      } else {
        noteEndRead(id);
        showMessageSnack(pickLocalized('Votre alerte est annulée.', 'Your alert is cancelled.'));
      }
      return result;
    } catch {
      // Whoever signs in meanwhile has called for nobody.
      await hers(untilNextTry());
    }
  }
}

const running = new Map<string, Promise<EmergencyTriggerResult | null>>();

/**
 * For an alert that was taken back, and may have arrived: goes on until the backend has answered, whatever page she
 * reads meanwhile. It answers what can't be called off any more.
 */
export function callOff(alert: EmergencyAlert): Promise<EmergencyTriggerResult | null> {
  const { clientEventId: id } = alert;
  const calling = running.get(id) ?? callOffUntilAnswered(alert).finally(() => running.delete(id));
  running.set(id, calling);
  return calling;
}
