import type { ReactNode } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import stackStyles from '../../core/navigation/page_stack_view.module.css';
import { SignInPage } from '../../features/access/sign_in_page';
import appStyles from '../app_root.module.css';
import { WelcomeScreen } from '../entrance/welcome_screen';
import { needsBrowser } from './needs';

const draw = (page: ReactNode): string =>
  renderToStaticMarkup(
    <div className={appStyles.clear}>
      <div className={stackStyles.page}>{page}</div>
    </div>,
  );

/**
 * What is read where not even the check of the browser runs: without JavaScript, or in one that is older still. Nothing
 * can choose a language there.
 */
export const drawNotice = (): string =>
  renderToStaticMarkup(
    ['fr', 'en'].map((language, index) => (
      <p key={language} lang={language}>
        {needsBrowser[index]}
      </p>
    )),
  );

/** Where somebody starts who isn't signed in, in the frame that the page will stand in: texts for the page itself. */
export const drawFirstPages = (): Record<string, string> => ({
  '/welcome': draw(<WelcomeScreen />),
  '/sign-in': draw(<SignInPage />),
});
