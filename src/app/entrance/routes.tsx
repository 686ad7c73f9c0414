import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { SignInPage } from '../../features/access/sign_in_page';
import { LoadingPage } from './loading_page';
import { WelcomeScreen } from './welcome_screen';

const sessionConflict = lazyPage(
  async () => (await import('../../features/access/session_conflict_page')).SessionConflictPage,
);
const forgottenPassword = lazyPage(
  async () => (await import('../../features/access/password/forgotten_password_page')).ForgottenPasswordPage,
);
const newPassword = lazyPage(
  async () => (await import('../../features/access/password/new_password_page')).NewPasswordPage,
);

const toEmail = (extra: unknown) => (typeof extra === 'string' ? extra : undefined);

/**
 * The ways into the application. Those that somebody needs before she is signed in come with the first file;
 * all others are loaded when they open.
 */
export const shellRoutes: Route[] = [
  route('/loading', () => <LoadingPage />),
  route('/welcome', () => <WelcomeScreen />),
  route('/sign-in', ({ extra }) => <SignInPage email={toEmail(extra)} />),
  route('/forgot-password', ({ extra }) => forgottenPassword({ email: toEmail(extra) }), '/sign-in'),
  route('/new-password', () => newPassword({})),
  route('/session-conflict', () => sessionConflict({})),
];
