import { useState } from 'react';
import type { Explain } from '../../errors/refusal';
import { pushView } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { TextField } from '../fields/text_field';
import { SavingDialog } from './saving_dialog';

interface TextPrompt {
  title: string;
  /** Whom or what it is about, where a mistake would concern another patient or task. */
  about?: string | null;
  /** What the text is for. */
  label: string;
  required?: boolean;
  /** The most characters that it takes. */
  most?: number;
  /** Sends the text. The dialog stays until that has succeeded, so that nobody has to write it again. */
  send?: (text: string) => Promise<unknown>;
  explain?: Explain;
  /** What the button says that sends it. */
  saveLabel?: string;
}

/** Asks for a short text, such as a reason; resolves with nothing when the person thinks better of it. */
export const promptText = (prompt: TextPrompt): Promise<string | undefined> =>
  pushView<string>(<TextPromptDialog {...prompt} rows={2} fewest={2} />, 'dialog');

/** The same for a note that somebody else will read. */
export const promptForNote = (prompt: TextPrompt): Promise<string | undefined> =>
  pushView<string>(<TextPromptDialog {...prompt} rows={3} fewest={3} most={500} isSent />, 'dialog');

interface Limits {
  rows: number;
  /** The fewest characters of a required text. */
  fewest: number;
  isSent?: boolean;
}

function TextPromptDialog({
  title,
  about,
  label,
  required = false,
  send,
  explain,
  saveLabel,
  rows,
  fewest,
  most,
  isSent,
}: TextPrompt & Limits) {
  const pickLocalized = usePickLocalized();
  const [text, setText] = useState('');
  const answer = text.trim();
  return (
    <SavingDialog
      title={title}
      saveLabel={saveLabel ?? (isSent ? pickLocalized('Envoyer', 'Submit') : 'OK')}
      disabled={required && answer.length < fewest}
      explain={explain}
      save={async () => {
        await send?.(answer);
        return answer;
      }}
    >
      {about && <p>{about}</p>}
      <TextField
        label={label}
        required={required}
        multiline
        rows={rows}
        maxLength={most}
        value={text}
        onChange={setText}
      />
    </SavingDialog>
  );
}
