import { useMutation, useQueryClient } from '@tanstack/react-query';
import { showMessageSnack } from '../../../core/navigation/snack';
import { useWording } from '../../../core/text/wording';
import { confirmSignIn, openCodePage } from '../insurer_code';
import { explainInsurer, isWithoutSecondFactor } from './insurer_plans';

/** Sends what an insurer has decided, and reads both lists again: somebody else may have been faster. */
export function useInsurerAction<Choice>(
  organisationId: string,
  runInsurerAction: (choice: Choice) => Promise<unknown>,
) {
  const holders = useQueryClient();
  const text = useWording();
  return useMutation({
    mutationFn: runInsurerAction,
    onError: (failure) =>
      showMessageSnack(
        text(explainInsurer(failure)),
        isWithoutSecondFactor(failure) ? { label: text(confirmSignIn), onPress: openCodePage } : undefined,
      ),
    // Until the list has come the button stays as it was pressed.
    onSettled: () => holders.invalidateQueries({ queryKey: ['insurer', organisationId] }),
  });
}
