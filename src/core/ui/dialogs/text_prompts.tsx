import { useState } from 'react';
import { usePage } from '../../navigation/page_context';
import { pushView } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { PrimaryButton } from '../buttons/primary_button';
import { TextButton } from '../buttons/text_button';
import { TextField } from '../fields/text_field';
import { DialogFrame } from './dialog_frame';

interface TextPrompt {
  title: string;
  /** What the text is for. */
  label: string;
  required?: boolean;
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
  most?: number;
  isSent?: boolean;
}

function TextPromptDialog({
  title,
  label,
  required = false,
  rows,
  fewest,
  most,
  isSent,
}: TextPrompt & Limits) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [text, setText] = useState('');
  const answer = text.trim();
  return (
    <DialogFrame
      title={title}
      actions={
        <>
          <TextButton label={pickLocalized('Annuler', 'Cancel')} onPress={() => page.close()} />
          <PrimaryButton
            label={isSent ? pickLocalized('Envoyer', 'Submit') : 'OK'}
            disabled={required && answer.length < fewest}
            onPress={() => page.close(answer)}
          />
        </>
      }
    >
      <TextField
        label={label}
        required={required}
        multiline
        rows={rows}
        maxLength={most}
        value={text}
        onChange={setText}
      />
    </DialogFrame>
  );
}
