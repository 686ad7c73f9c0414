import IcRoundCall from '~icons/ic/round-call';
import { callAddress, inOneLine } from '../../platform/emergency_numbers';
import { LinkButton } from './link_button';

/** Calls somebody whose number stands on the page for that. */
export const CallButton = ({ number }: { number: string }) => (
  <LinkButton icon={<IcRoundCall />} label={inOneLine(number)} href={callAddress(number)} />
);
