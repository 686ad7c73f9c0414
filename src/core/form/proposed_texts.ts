import { isPageOnTop, type OpenPage } from '../navigation/page_stack';
import { pickLocalized } from '../text/language';
import { confirmAction } from '../ui/dialogs/confirm_action';

type Texts<Name extends string> = Partial<Record<Name, string>>;

/** What a proposal adds to empty fields, and what it would put in place of somebody's words. */
export function compareTexts<Name extends string>(written: Texts<Name>, proposed: Texts<Name>) {
  const names = (Object.keys(proposed) as Name[]).filter(
    (name) => proposed[name] && proposed[name] !== written[name],
  );
  const pick = (isWritten: boolean) =>
    Object.fromEntries(
      names.filter((name) => Boolean(written[name]) === isWritten).map((name) => [name, proposed[name]]),
    ) as Texts<Name>;
  return { added: pick(false), replaced: pick(true) };
}

interface Proposal<Name extends string> {
  page: OpenPage;
  written: Texts<Name>;
  proposed: Texts<Name>;
  labelOf: (name: Name) => string;
  change: (texts: Texts<Name>) => void;
}

/** Fills in what is empty, and replaces her own words only when she says so. */
export async function takeProposal<Name extends string>(proposal: Proposal<Name>): Promise<void> {
  const { page, written, proposed, labelOf, change } = proposal;
  const { added, replaced } = compareTexts(written, proposed);
  change(added);
  const names = Object.keys(replaced) as Name[];
  const mayReplace =
    names.length > 0 &&
    isPageOnTop(page) &&
    (await confirmAction({
      title: pickLocalized('Remplacer ce que vous avez écrit ?', 'Replace what you have written?'),
      text: names.map(labelOf).join(', '),
      confirmLabel: pickLocalized('Remplacer', 'Replace'),
      cancelLabel: pickLocalized('Garder mon texte', 'Keep my text'),
    }));
  if (mayReplace) change(replaced);
}
