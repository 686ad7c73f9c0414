import IcRoundAutoAwesome from '~icons/ic/round-auto-awesome';
import type { AiTask } from '../../../contract/assistant';
import { lazyPage } from '../../core/navigation/lazy_page';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';

interface AiHelpButtonProps {
  task: AiTask;
  /** Without one it is the signed-in person's own record. */
  patientId?: string;
  /** Describes what stands on the page at the moment of the press. */
  buildInput?: () => string | null;
  /** What is sent when there is nothing to describe, such as the id of a prescription. */
  fallbackInput?: string;
  label?: string;
  /** For a top bar: the icon alone, with the label as its tooltip. */
  compact?: boolean;
}

const panel = lazyPage(async () => (await import('./ai_help_panel')).AiHelpPanel);

/** Asks the AI about what a page shows; the answer stands in a sheet. */
export function AiHelpButton({
  task,
  patientId,
  buildInput,
  fallbackInput,
  label,
  compact,
}: AiHelpButtonProps) {
  const pickLocalized = usePickLocalized();
  const button = {
    label: label ?? pickLocalized("Aide de l'IA", 'AI help'),
    icon: <IcRoundAutoAwesome />,
    onPress() {
      const input = buildInput?.() ?? fallbackInput ?? null;
      void pushView(panel({ task, patientId: patientId ?? null, input }), 'sheet');
    },
  };
  return compact ? <IconButton {...button} /> : <OutlinedButton {...button} />;
}
