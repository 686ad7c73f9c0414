import IcRoundPhone from '~icons/ic/round-phone';
import { callAddress, inOneLine, knownEmergencyNumbers } from '../../platform/emergency_numbers';
import { usePickLocalized } from '../../text/language';
import { LinkButton } from './link_button';

interface EmergencyCallButtonsProps {
  /** Nothing around them speaks of an emergency. */
  sayWhatFor?: boolean;
}

/** For whoever may need other help than ours. */
export function EmergencyCallButtons({ sayWhatFor }: EmergencyCallButtonsProps) {
  const pickLocalized = usePickLocalized();
  return knownEmergencyNumbers().map((known) => {
    const number = inOneLine(known);
    return (
      <LinkButton
        key={known}
        icon={<IcRoundPhone />}
        label={
          sayWhatFor
            ? pickLocalized(`Urgence : appeler le ${number}`, `Emergency: call ${number}`)
            : pickLocalized(`Appeler le ${number}`, `Call ${number}`)
        }
        href={callAddress(known)}
      />
    );
  });
}
