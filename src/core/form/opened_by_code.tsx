import { useState } from 'react';
import IcRoundQrCodeScanner from '~icons/ic/round-qr-code-scanner';
import type { JsonMap } from '../backend/json_map';
import { usePage } from '../navigation/page_context';
import { isPageOpen } from '../navigation/page_stack';
import { usePickLocalized } from '../text/language';
import { IconButton } from '../ui/buttons/icon_button';
import { PrimaryButton } from '../ui/buttons/primary_button';
import { ScannedCodeField } from '../ui/fields/scanned_code_field';
import { openQrScanner } from '../ui/pages/open_qr_scanner';
import { textOf } from './text_answer';
import { useAnswersOfVisit } from './unsaved_answers';

/** One opening of what a code stands for. Each is a read of its own, and only what the last one has found is shown. */
export interface Opening {
  token: string;
  number: number;
}

/**
 * What lies open on a counter or a bench, by the code that somebody has brought. When the page was lost the same is
 * opened again; `kept` is what `useKeptAnswers` has read.
 */
export function useOpening(kept: JsonMap, keptAs: string) {
  const visit = useAnswersOfVisit(kept, keptAs);
  const [typed, setTyped] = useState(() => textOf(visit.values().token));
  const [opening, setOpening] = useState<Opening>(() => ({ token: typed, number: typed ? Date.now() : 0 }));
  return {
    typed,
    setTyped,
    opening,
    open(code: string) {
      const token = code.trim();
      visit.change({ token });
      // Another visit has numbers of its own: what was read during the last one isn't shown again.
      setOpening(({ number }) => ({ token, number: (number || Date.now()) + 1 }));
    },
    /** Unless the next code has been scanned since: what it stands for comes, and stays. */
    openAgain: (token: string) =>
      setOpening((latest) => (latest === opening ? { token, number: latest.number + 1 } : latest)),
  };
}

interface CodeOpenerProps {
  codes: ReturnType<typeof useOpening>;
  label: string;
  note?: string;
  /** What the camera is pointed at. */
  scanTitle: string;
  /** Something is being opened. The next code counts all the same. */
  busy: boolean;
}

/** Where a page begins that is about what somebody brings: its code is typed, scanned or photographed. */
export function CodeOpener({ codes, scanTitle, busy, ...field }: CodeOpenerProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const { typed, setTyped, opening, open } = codes;
  const scan = async () => {
    const read = await openQrScanner(scanTitle);
    if (read === undefined || !isPageOpen(page)) return;
    setTyped(read);
    open(read);
  };
  return (
    <>
      <ScannedCodeField
        {...field}
        startsFocused
        value={typed}
        onChange={setTyped}
        onEnter={open}
        settled={opening.number > 0 && !busy ? opening : null}
        trailing={
          <IconButton
            label={pickLocalized('Scanner le code QR', 'Scan QR code')}
            icon={<IcRoundQrCodeScanner />}
            disabled={busy}
            onPress={() => void scan()}
          />
        }
      />
      <PrimaryButton label={pickLocalized('Ouvrir', 'Open')} busy={busy} onPress={() => open(typed)} />
    </>
  );
}
