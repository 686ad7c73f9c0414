import { Children, Fragment, isValidElement, type ReactNode } from 'react';
import IcOutlineHome from '~icons/ic/outline-home';
import IcRoundArrowBack from '~icons/ic/round-arrow-back';
import { currentLocation } from '../../navigation/back';
import { usePage } from '../../navigation/page_context';
import { goBack, goTo, leadsBack, pageStack } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { IconButton } from '../buttons/icon_button';
import styles from './app_top_bar.module.css';
import { hasBackAction, shouldShowHomeAction } from './top_bar_rules';

interface AppTopBarProps {
  title?: ReactNode;
  /** Icon buttons; with three or more of them there is no room for the way home. */
  actions?: ReactNode;
  /** Takes the place of the back action. */
  leading?: ReactNode;
  /** Stands below the title and stays there: tabs, a search field. */
  extra?: ReactNode;
  /** Whether the back and home actions are added. */
  automaticNavigation?: boolean;
}

export function AppTopBar({ title, actions, leading, extra, automaticNavigation = true }: AppTopBarProps) {
  const pickLocalized = usePickLocalized();
  const { key } = usePage();
  const below = pageStack(({ pages }) => pages.findIndex((page) => page.key === key));
  const location = pageStack(({ pages }) =>
    currentLocation(pages.slice(0, below + 1).map((page) => page.location)),
  );
  const hasBack =
    automaticNavigation && !leading && hasBackAction(location, below) && (below > 0 || leadsBack());
  const actionCount = countActions(actions);
  const hasHome = automaticNavigation && shouldShowHomeAction(location, actionCount);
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
        {title ? (
          <h1 className={styles.title} tabIndex={-1}>
            {title}
          </h1>
        ) : (
          <div className={styles.title} />
        )}
        {actions && (
          <div className={styles.actions} data-many={actionCount > 2 || undefined}>
            {actions}
          </div>
        )}
        {hasHome && (
          <IconButton
            label={pickLocalized('Accueil', 'Home')}
            icon={<IcOutlineHome />}
            onPress={() => goTo('/')}
          />
        )}
      </div>
      {extra}
    </header>
  );
}

const countActions = (actions: ReactNode): number =>
  Children.toArray(
    isValidElement<{ children?: ReactNode }>(actions) && actions.type === Fragment
      ? actions.props.children
      : actions,
  ).length;
