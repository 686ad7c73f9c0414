import { useEffect } from 'react';
import IcRoundMenu from '~icons/ic/round-menu';
import { showErrorSnack } from '../../navigation/snack';
import { BarButton, type PageAction } from './bar_button';

/** Most pages have no menu, and needn't wait for its sheet. */
const loadSheet = () => import('./menu_sheet');

/** What a page offers beside its one action in the top bar. */
export function PageMenu({ entries }: { entries: readonly PageAction[] }) {
  // It comes behind the page, so that it also opens when the network is gone by then.
  useEffect(() => void loadSheet().catch(() => {}), []);
  return (
    <BarButton
      label="Menu"
      icon={<IcRoundMenu />}
      onPress={() =>
        void loadSheet()
          .then(({ openMenu }) => openMenu(entries))
          .catch(showErrorSnack)
      }
    />
  );
}
