import { useMutation } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import IcRoundAttachFile from '~icons/ic/round-attach-file';
import IcRoundMic from '~icons/ic/round-mic';
import IcRoundSend from '~icons/ic/round-send';
import { useReadOnce } from '../../../core/form/use_read_once';
import { showErrorSnack } from '../../../core/navigation/snack';
import { keepDraft, readDraft } from '../../../core/offline/drafts';
import { preparePhoto } from '../../../core/platform/photo';
import { pickPicture } from '../../../core/platform/picture_picker';
import type { RecordedSound } from '../../../core/platform/sound_recorder';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextField } from '../../../core/ui/fields/text_field';
import { showBeforeSending } from './attachments/picture_before_sending';
import { useVoiceNote } from './attachments/use_voice_note';
import { VoiceNoteRow } from './attachments/voice_note_row';
import { WaitingPictures } from './attachments/waiting_pictures';
import { ConnectOutbox } from './connect_outbox';
import styles from './message_composer.module.css';
import { longestMessage } from './outbox_entry';

interface MessageComposerProps {
  conversationId: string;
  disabled: boolean;
  /** Answers once the message is safe on this phone; when it fails, the text comes back. */
  onSend: (text: string) => Promise<unknown>;
  /** The same for a voice note. */
  onSendVoice: (note: RecordedSound) => Promise<unknown>;
  onSendPicture: (picture: Blob) => Promise<unknown>;
}

/** A phone that went off just after the last message was stored still has its text as a draft too. */
async function readUnsentText(conversationId: string): Promise<string> {
  const [draft, pending] = await Promise.all([
    readDraft(conversationId),
    ConnectOutbox.pendingFor(conversationId),
  ]);
  return pending.some(({ body }) => body === draft.trim()) ? '' : draft;
}

/** Small enough for a slow line; a screenshot keeps its sharp letters. */
const prepareForMessage = (picked: File): Promise<Blob> =>
  preparePhoto(picked, {
    maxSize: 1600,
    quality: 0.7,
    type: picked.name.toLowerCase().endsWith('.png') ? 'image/png' : 'image/jpeg',
  });

/** Where a message is written. What stands there outlives a reload. */
export function MessageComposer(props: MessageComposerProps) {
  const draft = useReadOnce(() => readUnsentText(props.conversationId).catch(() => ''));
  return <Composer key={draft === undefined ? 'coming' : 'read'} {...props} draft={draft} />;
}

function Composer({ draft, ...props }: MessageComposerProps & { draft?: string }) {
  const { conversationId, onSend } = props;
  const pickLocalized = usePickLocalized();
  const voiceNote = useVoiceNote(conversationId, props.onSendVoice);
  const pickAndSendImage = useMutation({
    async mutationFn() {
      const picked = await pickPicture('gallery');
      if (!picked) return;
      const picture = await prepareForMessage(picked);
      await showBeforeSending(picture, () => props.onSendPicture(picture));
    },
    onError: showErrorSnack,
  });
  const disabled = props.disabled || draft === undefined;
  const [text, setText] = useState(draft ?? '');
  const latest = useRef(text);
  const change = (next: string) => {
    latest.current = next;
    setText(next);
  };
  const write = (next: string) => {
    change(next);
    keepDraft(conversationId, next);
  };

  const send = async () => {
    const message = text.trim();
    if (!message) return;
    change('');
    try {
      await onSend(message);
      keepDraft(conversationId, latest.current);
    } catch (failure) {
      write([message, latest.current].filter(Boolean).join('\n'));
      showErrorSnack(failure);
    }
  };
  return (
    <>
      <WaitingPictures conversationId={conversationId} />
      <form
        className={styles.composer}
        data-bottom-bar
        aria-label={pickLocalized('Écrire', 'Write')}
        // What stands here outlives a restart: it needn't keep the page from one.
        onInput={(event) => event.stopPropagation()}
        onSubmit={(event) => {
          event.preventDefault();
          void send();
        }}
      >
        <IconButton
          label={pickLocalized('Joindre une image', 'Attach an image')}
          icon={<IcRoundAttachFile />}
          disabled={disabled}
          onPress={() => pickAndSendImage.mutate()}
        />
        {voiceNote.isOpen ? (
          <VoiceNoteRow of={voiceNote} />
        ) : (
          <>
            <IconButton
              label={pickLocalized('Message vocal', 'Voice message')}
              icon={<IcRoundMic />}
              disabled={disabled || voiceNote.step.name === 'asking'}
              onPress={voiceNote.start}
            />
            <div className={styles.field}>
              <TextField
                label={pickLocalized('Votre message', 'Your message')}
                isLabelHidden
                hint={pickLocalized('Votre message', 'Your message')}
                multiline
                rows={1}
                maxLength={longestMessage}
                disabled={disabled}
                value={text}
                onChange={write}
              />
            </div>
          </>
        )}
        <div className={styles.send}>
          <IconButton
            label={pickLocalized('Envoyer', 'Send')}
            icon={<IcRoundSend />}
            disabled={voiceNote.isOpen ? voiceNote.step.name === 'keeping' : disabled}
            onPress={voiceNote.isOpen ? voiceNote.send : send}
          />
        </div>
      </form>
    </>
  );
}
