import type { ReactNode } from 'react';
import IcRoundSave from '~icons/ic/round-save';
import { useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';

interface MeasuredButtonsProps {
  of: { canSave: boolean; isBusy: boolean; problem: Wording | null; save: () => unknown };
  start: { label: string; icon: ReactNode; onPress: () => void };
  saveLabel: string;
}

/** Saves what was measured, or measures anew. What comes next stands out. */
export function MeasuredButtons({ of, start, saveLabel }: MeasuredButtonsProps) {
  const text = useWording();
  const { canSave, isBusy, problem, save } = of;
  const begin = { ...start, disabled: isBusy };
  return (
    <BottomBar>
      {problem && <ErrorBanner message={text(problem)} />}
      {canSave ? <OutlinedButton {...begin} /> : <PrimaryButton {...begin} />}
      {canSave && (
        <PrimaryButton label={saveLabel} icon={<IcRoundSave />} busy={isBusy} onPress={() => void save()} />
      )}
    </BottomBar>
  );
}
