import { QueryClient } from '@tanstack/react-query';
import { beforeEach, expect, test, vi } from 'vitest';
import type { TranscriptionStateRow } from '../../../contract/teleconsultation/consultation';
import { BackendException } from '../../core/errors/backend_exception';
import { createTeleconsultation } from './teleconsultation';
import { parseTranscriptionState } from './transcription_state';

const backend = vi.hoisted(() => ({
  row: {} as Partial<TranscriptionStateRow>,
  /** Answers wait for it. */
  line: Promise.resolve(),
  refusal: null as Error | null,
  appointmentStatus: 'confirmed',
  asked: [] as string[],
}));
const microphone = vi.hoisted(() => ({ isOn: false, isPaused: false }));
const told = vi.hoisted(() => [] as string[]);

vi.mock('./consultation_records_repository', () => {
  const answer = async <Answer>(name: string, value: Answer) => {
    backend.asked.push(name);
    await backend.line;
    return value;
  };
  return {
    ConsultationRecordsRepository: {
      transcriptionState: () => answer('state', parseTranscriptionState(backend.row)),
      appointment: async () => ({ status: backend.appointmentStatus }),
      startAppointment: async () => {
        throw new Error('INVALID_APPOINTMENT_TRANSITION');
      },
      joinAppointment: () => answer('join', { url: 'wss://calls.test', token: 'token', mode: 'AUDIO' }),
      async startTranscription() {
        await answer('transcribe', null);
        if (backend.refusal) throw backend.refusal;
        backend.row = { ...backend.row, transcript_id: 'transcript', transcript_status: 'RUNNING' };
        return { server_transcription: false };
      },
      pauseTranscript: (_id: string, pause: boolean) => answer('pause', pause ? 'PAUSED' : 'RUNNING'),
    },
  };
});
vi.mock('../../core/navigation/snack', () => ({ showMessageSnack: (text: string) => told.push(text) }));
vi.mock('./transcript_audio_streamer', () => ({
  TranscriptAudioStreamer: class {
    async listenTo() {
      microphone.isOn = true;
    }
    async flush() {}
    setPaused(isPaused: boolean) {
      microphone.isPaused = isPaused;
    }
    async finish() {
      microphone.isOn = false;
    }
    stop() {
      microphone.isOn = false;
    }
  },
}));

const settle = () => new Promise((resolve) => setTimeout(resolve, 20));

/** A consultation that one side has opened. */
async function open(row: Partial<TranscriptionStateRow>) {
  backend.row = row;
  const holders = new QueryClient();
  const consultation = createTeleconsultation('1', holders);
  const close = consultation.open();
  await settle();
  return {
    ...consultation,
    close,
    lookAtAppointment: () => holders.refetchQueries({ queryKey: ['appointments'] }),
    talk: () => consultation.presence.setState({ microphone: {} as MediaStreamTrack }),
  };
}

beforeEach(() => {
  Object.assign(backend, {
    line: Promise.resolve(),
    refusal: null,
    asked: [],
    appointmentStatus: 'confirmed',
  });
  Object.assign(microphone, { isOn: false, isPaused: false });
});

const running = { will_transcribe: true, transcript_id: 'transcript', transcript_status: 'RUNNING' };

test('a patient who joined before the transcript existed is heard once a read shows one, until she hangs up', async () => {
  const { startOrJoinTeleconsultation, talk, refreshTranscriptionState, leaveRoom, close } = await open({});
  await startOrJoinTeleconsultation();
  talk();
  expect(microphone.isOn).toBe(false);
  backend.row = running;
  await refreshTranscriptionState();
  expect(microphone.isOn).toBe(true);
  leaveRoom();
  expect(microphone.isOn).toBe(false);
  close();
});

test('whoever is still in the room when the consultation is ended leaves it with her microphone off', async () => {
  const { startOrJoinTeleconsultation, talk, refreshTranscriptionState, presence, close } =
    await open(running);
  await startOrJoinTeleconsultation();
  talk();
  backend.row = { ...running, transcript_status: 'SEALED' };
  await refreshTranscriptionState();
  expect(presence.getState().room).toBeNull();
  expect(microphone.isOn).toBe(false);
  close();
});

test('without a transcript the appointment tells that the consultation has been ended', async () => {
  const { startOrJoinTeleconsultation, lookAtAppointment, presence, close } = await open({});
  await startOrJoinTeleconsultation();
  await lookAtAppointment();
  expect(presence.getState().room).not.toBeNull();
  backend.appointmentStatus = 'completed';
  await lookAtAppointment();
  expect(presence.getState().room).toBeNull();
  close();
});

test('a consultation that was put off hasn’t been held, and ends like any other once its new time has come', async () => {
  const { startOrJoinTeleconsultation, lookAtAppointment, presence, close } = await open({});
  await startOrJoinTeleconsultation();
  told.length = 0;
  backend.appointmentStatus = 'pending';
  await lookAtAppointment();
  expect(presence.getState().room).toBeNull();
  expect(told).toEqual([]);
  backend.appointmentStatus = 'confirmed';
  await lookAtAppointment();
  await startOrJoinTeleconsultation();
  expect(presence.getState().room).not.toBeNull();
  backend.appointmentStatus = 'completed';
  await lookAtAppointment();
  expect(presence.getState().room).toBeNull();
  expect(told).toHaveLength(1);
  close();
});

test('a pause holds at once, whatever an older read answers, and ends only when the backend says so', async () => {
  const { startOrJoinTeleconsultation, talk, toggleTranscriptPause, refreshTranscriptionState, close } =
    await open(running);
  await startOrJoinTeleconsultation();
  talk();
  let answer = () => {};
  backend.line = new Promise((resolve) => {
    answer = resolve;
  });
  void refreshTranscriptionState();
  const pausing = toggleTranscriptPause();
  expect(microphone).toEqual({ isOn: true, isPaused: true });
  answer();
  await pausing;
  await settle();
  expect(microphone.isPaused).toBe(true);

  backend.line = new Promise((resolve) => {
    answer = resolve;
  });
  const resuming = toggleTranscriptPause();
  await settle();
  expect(microphone.isPaused).toBe(true);
  answer();
  await resuming;
  expect(microphone.isPaused).toBe(false);
  close();
});

test('the professional’s phone asks for the transcript once, also when the patient agrees during the call', async () => {
  const { startOrJoinTeleconsultation, refreshTranscriptionState, close } = await open({
    my_role: 'PRACTITIONER',
  });
  await startOrJoinTeleconsultation();
  expect(backend.asked).not.toContain('transcribe');
  backend.refusal = new BackendException(503, 'STT_PROVIDER_NOT_CONFIGURED');
  backend.row = { my_role: 'PRACTITIONER', will_transcribe: true };
  await refreshTranscriptionState();
  await settle();
  await refreshTranscriptionState();
  await settle();
  expect(backend.asked.filter((name) => name === 'transcribe')).toHaveLength(1);
  close();
});

test('without an engine for it the professional still joins; after any other failure she doesn’t', async () => {
  const { startOrJoinTeleconsultation, presence, close } = await open({
    my_role: 'PRACTITIONER',
    will_transcribe: true,
  });
  backend.refusal = new TypeError('Failed to fetch');
  await expect(startOrJoinTeleconsultation()).rejects.toThrow('Failed to fetch');
  expect(presence.getState().room).toBeNull();
  backend.refusal = new BackendException(503, 'BACKEND_NOT_CONFIGURED');
  await startOrJoinTeleconsultation();
  expect(presence.getState().room).toMatchObject({ isAudioOnly: true });
  close();
});
