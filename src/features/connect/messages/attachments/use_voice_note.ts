import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { longestVoiceNote } from '../../../../../contract/connect/messages';
import { signedInUserId } from '../../../../core/backend/stored_session';
import { toAppError } from '../../../../core/errors/app_error';
import { showErrorSnack, showMessageSnack } from '../../../../core/navigation/snack';
import {
  microphoneRefusal,
  type RecordedSound,
  recordSound,
  type SoundRecording,
} from '../../../../core/platform/sound_recorder';
import { forgetTyping, noteTyping } from '../../../../core/platform/typed_work';
import { currentLanguage, pickLocalized } from '../../../../core/text/language';

/** Whoever lets go sooner has only touched the button. */
const shortestVoiceNote = 700;

type Step =
  | { name: 'idle' }
  /** The phone asks whether the microphone may be used. */
  | { name: 'asking' }
  | { name: 'recording'; recording: SoundRecording }
  /** A call has ended it, or there was no room for it: it waits until she sends or deletes it. */
  | { name: 'waiting'; note: RecordedSound }
  | { name: 'keeping'; note: RecordedSound };

/** What was recorded and not sent, by the person and her conversation; it outlives the page, not the application. */
const waitingNotes = new Map<string, RecordedSound>();

/**
 * The voice note of one conversation, from the microphone until `keep` has stored it on this phone. Another page over
 * the conversation, such as an answered call, ends the recording.
 */
export function useVoiceNote(conversationId: string, keep: (note: RecordedSound) => Promise<unknown>) {
  const [key] = useState(() => `${signedInUserId()} ${conversationId}`);
  const [step, setStep] = useState<Step>(() => {
    const note = waitingNotes.get(key);
    return note ? { name: 'waiting', note } : { name: 'idle' };
  });
  const current = useRef<{ leaving: AbortController; recording?: SoundRecording } | null>(null);

  useEffect(() => {
    if (step.name === 'idle') forgetTyping(key);
    else noteTyping(key);
  }, [step.name, key]);

  const wait = (note: RecordedSound) => {
    waitingNotes.set(key, note);
    setStep({ name: 'waiting', note });
  };

  const store = async (note: RecordedSound) => {
    setStep({ name: 'keeping', note });
    try {
      await keep(note);
      waitingNotes.delete(key);
      setStep({ name: 'idle' });
    } catch (failure) {
      wait(note);
      showErrorSnack(failure);
    }
  };

  const record = async (leaving: AbortController) => {
    const recording = await recordSound(longestVoiceNote, leaving.signal);
    current.current = { leaving, recording };
    setStep({ name: 'recording', recording });
    const { why, ...note } = await recording.ended;
    if (why === 'discarded') return;
    if (note.duration < shortestVoiceNote) setStep({ name: 'idle' });
    else if (why === 'interrupted') wait(note);
    else await store(note);
  };

  const startVoiceRecording = async () => {
    if (current.current) return;
    const leaving = new AbortController();
    current.current = { leaving };
    setStep({ name: 'asking' });
    try {
      await record(leaving);
    } catch (failure) {
      if (leaving.signal.aborted) return;
      setStep({ name: 'idle' });
      showMessageSnack(await whyNotRecorded(failure));
    } finally {
      if (current.current?.leaving === leaving) current.current = null;
    }
  };

  const discardVoiceRecording = () => {
    current.current?.leaving.abort();
    current.current = null;
    waitingNotes.delete(key);
    setStep({ name: 'idle' });
  };

  const leave = useEffectEvent(() => {
    const { leaving, recording } = current.current ?? {};
    // It waits for her where she has left it.
    if (recording) recording.end('interrupted');
    else if (leaving) discardVoiceRecording();
  });
  useEffect(() => () => leave(), []);

  return {
    step,
    /** The text has to make room for it. */
    isOpen: step.name !== 'idle' && step.name !== 'asking',
    start: startVoiceRecording,
    discard: discardVoiceRecording,
    send: () => {
      if (step.name === 'recording') step.recording.end('stopped');
      if (step.name === 'waiting') void store(step.note);
    },
  };
}

export type VoiceNote = ReturnType<typeof useVoiceNote>;

async function whyNotRecorded(failure: unknown): Promise<string> {
  const refusal = await microphoneRefusal(failure);
  if (refusal === 'denied') {
    return pickLocalized(
      'Micro refusé : autorisez-le dans les réglages du téléphone pour envoyer un message vocal.',
      'Microphone denied: allow it in the phone settings to send a voice message.',
    );
  }
  if (refusal === 'dismissed') {
    return pickLocalized(
      'Autorisez le micro pour envoyer un message vocal.',
      'Allow the microphone to send a voice message.',
    );
  }
  const known = toAppError(failure);
  if (known.kind === 'network') return known.messageIn(currentLanguage());
  return pickLocalized(
    "Ce téléphone ne peut pas enregistrer de message vocal ici. Vous pouvez l'écrire.",
    'This phone cannot record a voice message here. You can write it instead.',
  );
}
