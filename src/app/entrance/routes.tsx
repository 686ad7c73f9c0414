import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { SignInPage } from '../../features/access/sign_in_page';
import { LoadingPage } from './loading_page';
import { WelcomeScreen } from './welcome_screen';

const sessionConflict = lazyPage(
  async () => (await import('../../features/access/session_conflict_page')).SessionConflictPage,
);

/**
 * The ways into the application. Those that somebody needs before she is signed in come with the first file;
 * all others are loaded when they open.
 */
export const shellRoutes: Route[] = [
  route('/loading', () => <LoadingPage />),
  route('/welcome', () => <WelcomeScreen />),
  route('/sign-in', ({ extra }) => <SignInPage email={typeof extra === 'string' ? extra : undefined} />),
  route('/session-conflict', () => sessionConflict({})),
];
