import type { Decision } from '../engine/implementation';
import type { Tables } from '../tables';
import { consentTexts } from './consent_texts';
import { type ConsultationSettings, transcriptionWays } from './tables';
import { settingsOf } from './transcription';

function change(tables: Tables, changes: Partial<ConsultationSettings>): void {
  const { consultationSettings } = tables;
  if (!consultationSettings.get('settings')) consultationSettings.insert(settingsOf(tables));
  consultationSettings.update('settings', changes);
}

export const consultationDecisions: Record<string, Decision> = {
  set_transcription: {
    title: 'Change how consultations are transcribed from now on',
    subjects: () => Object.entries(transcriptionWays).map(([id, label]) => ({ id, label })),
    decide: (chosen, { tables }) =>
      change(tables, { transcription: chosen as ConsultationSettings['transcription'] }),
  },
  set_consent_text: {
    title: 'Change the text that both sides of a consultation agree to',
    subjects: () => Object.keys(consentTexts).map((id) => ({ id, label: `Version ${id}` })),
    decide: (consentVersion, { tables }) => change(tables, { consentVersion }),
  },
};
