import { Children, Fragment, isValidElement, type ReactNode } from 'react';
import IcOutlineHome from '~icons/ic/outline-home';
import IcRoundArrowBack from '~icons/ic/round-arrow-back';
import { currentLocation } from '../../navigation/back';
import { usePage } from '../../navigation/page_context';
import { goBack, goHome, leadsBack, mayOpen, pageStack } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { IconButton } from '../buttons/icon_button';
import styles from './app_top_bar.module.css';
import { BarButton, type PageAction } from './bar_button';
import { PageMenu } from './page_menu';
import { hasBackAction, shouldShowHomeAction } from './top_bar_rules';

/** What a page offers in its top bar. */
export interface BarActions {
  /** An `IconButton` for each; with three or more there is no room for the way home. */
  icons?: ReactNode;
  /** One that needs its word in sight. */
  action?: PageAction;
  /** For what is needed seldom, and never for a single action. */
  menu?: readonly PageAction[];
}

interface AppTopBarProps extends BarActions {
  title?: ReactNode;
  /** Says in a few words what the page is about. */
  subtitle?: ReactNode;
  /** Takes the place of the back action. */
  leading?: ReactNode;
  /** Stands below the title and stays there: tabs, a search field. */
  extra?: ReactNode;
  /** Whether the back and home actions are added. */
  automaticNavigation?: boolean;
}

export function AppTopBar(props: AppTopBarProps) {
  const { title, subtitle, action, menu = [], icons, leading, extra, automaticNavigation = true } = props;
  const pickLocalized = usePickLocalized();
  const { key } = usePage();
  const below = pageStack(({ pages }) => pages.findIndex((page) => page.key === key));
  const location = pageStack(({ pages }) =>
    currentLocation(pages.slice(0, below + 1).map((page) => page.location)),
  );
  const hasBack =
    automaticNavigation && !leading && hasBackAction(location, below) && (below > 0 || leadsBack());
  const actionCount = countIcons(icons) + (action ? 1 : 0) + (menu.length > 0 ? 1 : 0);
  // Whoever isn't let in yet would only come back to where she is.
  const hasHome = automaticNavigation && shouldShowHomeAction(location, actionCount) && mayOpen('/');
  return (
    <header className={styles.bar}>
      <div className={styles.row}>
        {leading}
        {hasBack && (
          <IconButton
            label={pickLocalized('Retour', 'Back')}
            icon={<IcRoundArrowBack />}
            onPress={() => goBack()}
          />
        )}
        {title && (
          <div className={styles.texts}>
            <h1 className={styles.title} tabIndex={-1}>
              {title}
            </h1>
            {subtitle && <p className={styles.subtitle}>{subtitle}</p>}
          </div>
        )}
        <div className={styles.actions} data-many={actionCount > 2 || undefined}>
          {icons}
          {action && <BarButton {...action} />}
          {menu.length > 0 && <PageMenu entries={menu} />}
          {hasHome && (
            <IconButton label={pickLocalized('Accueil', 'Home')} icon={<IcOutlineHome />} onPress={goHome} />
          )}
        </div>
      </div>
      {extra}
    </header>
  );
}

const countIcons = (icons: ReactNode): number =>
  Children.toArray(
    isValidElement<{ children?: ReactNode }>(icons) && icons.type === Fragment ? icons.props.children : icons,
  ).length;
