import IcRoundArrowDownward from '~icons/ic/round-arrow-downward';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';

interface LeadDownProps {
  label: string;
  /** The id of what it leads to, which can take the focus. */
  to: string;
}

/** On top of a file: what waits for an answer stands below a long form. */
export const LeadDown = ({ label, to }: LeadDownProps) => (
  <TonalButton
    icon={<IcRoundArrowDownward />}
    label={label}
    onPress={() => {
      const part = document.getElementById(to);
      part?.scrollIntoView({ block: 'center' });
      part?.focus({ preventScroll: true });
    }}
  />
);
