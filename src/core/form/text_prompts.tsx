import type { ReactNode } from 'react';
import { shortestNote, shortestText } from '../../../contract/written_texts';
import type { Explain } from '../errors/refusal';
import { pushView } from '../navigation/page_stack';
import { usePickLocalized } from '../text/language';
import { FormDialog } from './form_dialog';
import type { Questions } from './form_item';
import type { Sending } from './use_questions';

interface TextPrompt {
  /** Under which name the text is kept until it has been sent: what is done, and to what. */
  keptAs: `${string} ${string}`;
  title: string;
  /** Whom or what it is about, where a mistake would concern another patient or task. */
  about?: ReactNode;
  /** What the text is for. */
  label: string;
  required?: boolean;
  /** The most characters that it takes. */
  most?: number;
  /** Sends the text. The dialog stays until that has succeeded, so that nobody has to write it again. */
  send: (text: string, sending: Sending) => Promise<unknown>;
  explain?: Explain;
  /** What the button says that sends it. */
  saveLabel?: string;
  /** What the other one says, where it does more than giving up. */
  cancelLabel?: string;
}

/** Asks for a short text, such as a reason; resolves with nothing when the person thinks better of it. */
export const promptText = (prompt: TextPrompt): Promise<string | undefined> =>
  pushView<string>(<TextPromptDialog {...prompt} lines={2} fewest={shortestText} />, 'dialog');

/** The same for a note that somebody else will read. */
export const promptForNote = (prompt: TextPrompt): Promise<string | undefined> =>
  pushView<string>(
    <TextPromptDialog {...prompt} lines={3} fewest={shortestNote} most={500} isSent />,
    'dialog',
  );

interface Limits {
  lines: number;
  /** The fewest characters of a required text. */
  fewest: number;
  isSent?: boolean;
}

const questionAbout = ({ label, required = false, lines, most }: TextPrompt & Limits) =>
  [{ kind: 'text', name: 'text', label, required, lines, most }] as const satisfies Questions;

function TextPromptDialog(prompt: TextPrompt & Limits) {
  const { keptAs, about, required, fewest, isSent, send, ...dialog } = prompt;
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      saveLabel={isSent ? pickLocalized('Envoyer', 'Submit') : 'OK'}
      {...dialog}
      name={keptAs}
      about={null}
      questions={questionAbout(prompt)}
      isReady={({ text }) => !required || text.length >= fewest}
      save={async ({ text }, sending) => {
        await send(text, sending);
        return text;
      }}
    >
      {typeof about === 'string' ? <p>{about}</p> : about}
    </FormDialog>
  );
}
