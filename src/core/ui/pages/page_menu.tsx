import IcRoundMenu from '~icons/ic/round-menu';
import { usePage } from '../../navigation/page_context';
import { pushView } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { DialogFrame } from '../dialogs/dialog_frame';
import { ListRow } from '../lists/list_row';
import { BarButton, type PageAction } from './bar_button';

/** What a page offers beside its one action in the top bar, each with its words. */
export const PageMenu = ({ entries }: { entries: readonly PageAction[] }) => (
  <BarButton
    label="Menu"
    icon={<IcRoundMenu />}
    onPress={async () => {
      // The sheet has gone before what was chosen opens something else.
      const chosen = await pushView<PageAction>(<MenuSheet entries={entries} />, 'sheet');
      chosen?.onPress();
    }}
  />
);

function MenuSheet({ entries }: { entries: readonly PageAction[] }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame title={pickLocalized('Que voulez-vous faire ?', 'What would you like to do?')}>
      {entries
        .filter(({ disabled }) => !disabled)
        .map((entry) => (
          <ListRow
            key={entry.label}
            leading={entry.icon}
            title={entry.label}
            onPress={() => page.close(entry)}
          />
        ))}
    </DialogFrame>
  );
}
