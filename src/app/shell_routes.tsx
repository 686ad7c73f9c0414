import { type Route, route } from '../core/navigation/route';
import { SessionConflictPage } from '../features/accounts/session_conflict_page';
import { SignInPage } from '../features/accounts/sign_in_page';
import { LoadingPage } from './loading_page';
import { WelcomeScreen } from './welcome_screen';

/**
 * The ways into the application. Those that somebody needs before she is signed in come with the first file;
 * all others are loaded when they open.
 */
export const shellRoutes: Route[] = [
  route('/loading', () => <LoadingPage />),
  route('/welcome', () => <WelcomeScreen />),
  route('/sign-in', ({ extra }) => <SignInPage email={typeof extra === 'string' ? extra : undefined} />),
  route('/session-conflict', () => <SessionConflictPage />),
];
