import IcRoundPhone from '~icons/ic/round-phone';
import { callAddress, inOneLine, knownEmergencyNumbers } from '../../platform/emergency_numbers';
import { usePickLocalized } from '../../text/language';
import { LinkButton } from './link_button';

/** For whoever may need other help than ours. */
export function EmergencyCallButtons() {
  const pickLocalized = usePickLocalized();
  return knownEmergencyNumbers().map((number) => (
    <LinkButton
      key={number}
      icon={<IcRoundPhone />}
      label={pickLocalized(`Appeler le ${inOneLine(number)}`, `Call ${inOneLine(number)}`)}
      href={callAddress(number)}
    />
  ));
}
