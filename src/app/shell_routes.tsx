import { type Route, route } from '../core/navigation/route';
import { comingLater } from '../core/ui/coming_page';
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
  route('/sign-in', () => <SignInPage />),
  comingLater('/sign-up', 'Qui êtes-vous ?', 'Who are you?'),
  comingLater('/sign-up/form', 'Inscription', 'Sign up', '/sign-up'),
  route('/session-conflict', () => <SessionConflictPage />),
  comingLater('/', 'Accueil', 'Home'),
];
