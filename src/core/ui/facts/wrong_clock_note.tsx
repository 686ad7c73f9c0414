import { useEffect, useRef, useState } from 'react';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { useIsClockWrong } from '../../state/server_clock';
import { usePickLocalized } from '../../text/language';
import { InfoNote } from './info_note';
import styles from './wrong_clock_note.module.css';

/** Tells whoever's phone has a wrong clock that the hours here are wrong; nothing otherwise. */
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

/** The same for the top of any page: it stands there as soon as there are hours beside it. */
export const NoteAboveHours = () => useIsClockWrong() && <NoteOnceHoursAreThere />;

const anHour = /\b\d\d:\d\d\b/;

function NoteOnceHoursAreThere() {
  const place = useRef<HTMLSpanElement>(null);
  const [hasHours, setHasHours] = useState(false);
  useEffect(() => {
    const page = place.current?.parentElement;
    if (!page) return;
    const look = () => {
      if (anHour.test(page.textContent) || page.querySelector('input[type="time"]')) setHasHours(true);
    };
    look();
    const changes = new MutationObserver(look);
    changes.observe(page, { childList: true, characterData: true, subtree: true });
    return () => changes.disconnect();
  }, []);
  if (!hasHours) return <span ref={place} hidden />;
  return (
    <div className={styles.stays}>
      <WrongClockNote />
    </div>
  );
}
