import type { ReactNode } from 'react';
import IcRoundSave from '~icons/ic/round-save';
import { useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { type Outcome, OutcomeNote } from '../readings/outcome_note';
import { waitsOnPhone } from './use_measured';

interface MeasuredButtonsProps {
  of: {
    canSave: boolean;
    isBusy: boolean;
    problem: Wording | null;
    outcome: Outcome | null;
    save: () => unknown;
  };
  start: { label: string; icon: ReactNode; onPress: () => void };
  /** Where it says each time what begins, not that the last one is measured again. */
  isStartFirst?: boolean;
  saveLabel: string;
  /** What is said of a result that was saved, and of one that waits for the network. */
  saved: Wording;
  waits?: Wording;
}

/** Saves what was measured and says what has become of it, or measures anew. What comes next stands out. */
export function MeasuredButtons(props: MeasuredButtonsProps) {
  const { of, start, isStartFirst = false, saveLabel, saved, waits = waitsOnPhone } = props;
  const text = useWording();
  const { canSave, isBusy, problem, outcome, save } = of;
  const begin = { ...start, disabled: isBusy };
  return (
    <BottomBar>
      {problem && <ErrorBanner message={text(problem)} />}
      {outcome && <OutcomeNote outcome={outcome} saved={saved} waits={waits} />}
      {canSave && isStartFirst && <OutlinedButton {...begin} />}
      {canSave ? (
        <PrimaryButton label={saveLabel} icon={<IcRoundSave />} busy={isBusy} onPress={() => void save()} />
      ) : (
        <PrimaryButton {...begin} />
      )}
      {canSave && !isStartFirst && <OutlinedButton {...begin} />}
    </BottomBar>
  );
}
