import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { professionalWorklistProvider } from '../../core/account/professional_worklist';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { toAppError } from '../../core/errors/app_error';
import { usePage } from '../../core/navigation/page_context';
import { isPageOpen } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { useWording } from '../../core/text/wording';
import { useSettled } from '../../core/ui/buttons/use_settled';
import { explainEmergency } from './emergency_words';

/** Reads again what waits for her and whether she is available. */
export function useReadAgain(): () => Promise<unknown> {
  const holders = useQueryClient();
  return () =>
    Promise.all([
      holders.invalidateQueries(professionalWorklistProvider),
      holders.invalidateQueries(workspaceAccessProvider),
    ]);
}

/** In milliseconds. A card takes the place of another one as soon as that is taken or a step further. */
const untilPressable = 600;

/**
 * Runs one action of a card at a time, and holds its buttons until what has become of it was read: a second tap
 * would be about something that isn't so any more.
 */
export function useResponderAction() {
  const page = usePage();
  const text = useWording();
  const readAgain = useReadAgain();
  const isPressable = useSettled(untilPressable);
  const isRunning = useRef(false);
  const [running, setRunning] = useState<string | null>(null);
  /** Stays on the card: whoever drives looks at the phone a minute later. */
  const [unsent, setUnsent] = useState<string | null>(null);

  async function runResponderAction(name: string, action: () => Promise<unknown>): Promise<void> {
    if (isRunning.current) return;
    isRunning.current = true;
    setRunning(name);
    setUnsent(null);
    let hasNetwork = true;
    try {
      await action();
    } catch (failure) {
      hasNetwork = toAppError(failure).kind !== 'network';
      const sentence = text(explainEmergency(failure));
      // After a refusal the card may be gone with the next reading.
      if (!hasNetwork) setUnsent(sentence);
      else if (isPageOpen(page)) showMessageSnack(sentence);
    } finally {
      const reading = readAgain();
      // Without a signal she must be able to try again at once.
      if (hasNetwork) await reading;
      isRunning.current = false;
      setRunning(null);
    }
  }

  /** What a button needs that starts an action of that name. */
  const starts = (name: string, action: () => Promise<unknown>) => ({
    busy: running === name,
    disabled: !isPressable || (running != null && running !== name),
    onPress: () => runResponderAction(name, action),
  });

  return { running, unsent, runResponderAction, starts };
}
