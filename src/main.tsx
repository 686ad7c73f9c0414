import './core/platform/older_browsers';
import { createRoot } from 'react-dom/client';
import { AppRoot } from './app/app_root';
import { NotConfiguredApp } from './app/entrance/not_configured_app';
import { startRouter } from './app/router';
import { readPasswordLink } from './core/account/mail_link';
import { SessionNotifier } from './core/account/session_notifier';
import { isBackendConfigured } from './core/backend/settings';
import { registerServiceWorker } from './core/platform/service_worker_registration';
import { followThemeMode } from './core/platform/theme';
import { followLanguage } from './core/text/language';
import './core/ui/theme.css';

const container = document.getElementById('root');
if (!container) throw new Error('The page has no place for the application');
const root = createRoot(container);

followThemeMode();
followLanguage();

if (isBackendConfigured()) {
  // Whoever is signed in here, a new password is chosen first; then the session starts.
  if (!readPasswordLink()) void SessionNotifier.start();
  startRouter();
  root.render(<AppRoot />);
  registerServiceWorker();
} else {
  root.render(<NotConfiguredApp />);
}
