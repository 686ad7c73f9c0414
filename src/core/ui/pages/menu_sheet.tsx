import { usePage } from '../../navigation/page_context';
import { pushView } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { DialogFrame } from '../dialogs/dialog_frame';
import { ListRow } from '../lists/list_row';
import type { PageAction } from './bar_button';

/** Shows the entries with their words, and does what is chosen once the sheet has gone. */
export async function openMenu(entries: readonly PageAction[], title?: string): Promise<void> {
  const chosen = await pushView<PageAction>(<MenuSheet entries={entries} title={title} />, 'sheet');
  chosen?.onPress();
}

interface MenuSheetProps {
  entries: readonly PageAction[];
  title: string | undefined;
}

function MenuSheet({ entries, title }: MenuSheetProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame title={title ?? pickLocalized('Que voulez-vous faire ?', 'What would you like to do?')}>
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
