import { create } from 'zustand';

/** Whether the screen is being recorded. Browsers don't tell yet; whatever does one day sets it here. */
export const screenRecordingNotifier = create<{ isRecording: boolean }>(() => ({ isRecording: false }));
