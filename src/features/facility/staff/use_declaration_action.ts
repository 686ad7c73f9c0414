import { useMutation, useQueryClient } from '@tanstack/react-query';
import { showMessageSnack } from '../../../core/navigation/snack';
import { useWording } from '../../../core/text/wording';
import { reloadStaff } from './staff';
import { explainStaffRefusal } from './staff_words';

/** Sends what one button does. The page is read again also after a failure: a lost answer may hide that it was done. */
export function useDeclarationAction() {
  const holders = useQueryClient();
  const text = useWording();
  return useMutation({
    mutationFn: (send: () => Promise<unknown>) => send(),
    onError: (failure) => showMessageSnack(text(explainStaffRefusal(failure))),
    onSettled: () => reloadStaff(holders),
  });
}
