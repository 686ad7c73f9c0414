import IcRoundArrowDownward from '~icons/ic/round-arrow-downward';
import { TonalButton } from '../buttons/tonal_button';

interface LeadDownProps {
  label: string;
  /** The id of what it leads to, which can take the focus. */
  to: string;
}

/** On top of a page whose long form stands above what waits for somebody. */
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
