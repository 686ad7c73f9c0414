import type { PagePath } from '../../navigation/paths';
import { route } from '../../navigation/route';
import { usePickLocalized } from '../../text/language';
import { SimplePage } from './simple_page';

/** Stands where something isn't built yet. */
export function ComingNote() {
  const pickLocalized = usePickLocalized();
  return (
    <p>
      {pickLocalized(
        "Cette page arrive dans une prochaine version de l'application.",
        'This page comes with a later version of the application.',
      )}
    </p>
  );
}

function ComingPage({ french, english }: { french: string; english: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <SimplePage title={pickLocalized(french, english)}>
      <ComingNote />
    </SimplePage>
  );
}

/** The same for a page without a location. */
export const comingView = (french: string, english: string) => (
  <ComingPage french={french} english={english} />
);

export const comingLater = (path: PagePath, french: string, english: string, above?: PagePath) =>
  route(path, () => <ComingPage french={french} english={english} />, above);
