import type { Listing } from '../engine/implementation';

export const consultationListings: Record<string, Listing> = {
  transcript_sounds: {
    title: 'Sound that phones have sent for transcripts (silence is 0, the loudest 32767)',
    rows: ({ transcriptSounds, profiles }) =>
      transcriptSounds
        .all()
        .reverse()
        .map(({ at, userId, offsetMs, lengthMs, loudest }) => ({
          arrived: at,
          from: profiles.get(userId)?.fullName ?? null,
          offset_ms: offsetMs,
          length_ms: lengthMs,
          loudest,
        })),
  },
};
