import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { professionalWorklistProvider } from '../../core/account/professional_worklist';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { usePage } from '../../core/navigation/page_context';
import { isPageOpen } from '../../core/navigation/page_stack';
import { showErrorSnack } from '../../core/navigation/snack';

/**
 * Runs one action of a card at a time, and holds its buttons until what has become of it was read: a second tap
 * would be about something that isn't so any more.
 */
export function useResponderAction() {
  const page = usePage();
  const holders = useQueryClient();
  const isRunning = useRef(false);
  const [running, setRunning] = useState<string | null>(null);

  async function runResponderAction(name: string, action: () => Promise<unknown>): Promise<void> {
    if (isRunning.current) return;
    isRunning.current = true;
    setRunning(name);
    try {
      await action();
    } catch (failure) {
      if (isPageOpen(page)) showErrorSnack(failure);
    } finally {
      await Promise.all([
        holders.invalidateQueries(professionalWorklistProvider),
        holders.invalidateQueries(workspaceAccessProvider),
      ]);
      isRunning.current = false;
      setRunning(null);
    }
  }

  /** What a button needs that starts an action of that name. */
  const starts = (name: string, action: () => Promise<unknown>) => ({
    busy: running === name,
    disabled: running !== null && running !== name,
    onPress: () => runResponderAction(name, action),
  });

  return { running, runResponderAction, starts };
}
