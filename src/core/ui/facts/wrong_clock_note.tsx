import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { useIsClockWrong } from '../../platform/server_clock';
import { usePickLocalized } from '../../text/language';
import { InfoNote } from './info_note';

/** Stands at the top of pages with hours, for whoever's phone has a wrong one; nothing otherwise. */
export function WrongClockNote() {
  const pickLocalized = usePickLocalized();
  if (!useIsClockWrong()) return null;
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
      {pickLocalized(
        "L'heure de ce téléphone est mal réglée : les heures affichées ici sont fausses. Activez la date, l'heure et le fuseau horaire automatiques.",
        "This phone's clock is set wrong, and so are the times shown here. Turn on automatic date, time and time zone.",
      )}
    </InfoNote>
  );
}
