import { matchLocation, pathOf } from '../core/navigation/route';
import { routes } from './routes';
import { UnknownPage } from './unknown_page';

interface LatePageProps {
  location: string;
  extra: unknown;
}

/** A page that was opened before the application knew all its locations. */
export function LatePage({ location, extra }: LatePageProps) {
  const match = matchLocation(routes, location).at(-1);
  if (!match) return <UnknownPage />;
  const query = new URLSearchParams(location.slice(pathOf(location).length));
  return match.route.build({ params: match.params, query, extra });
}
