/** Where a call can be heard, as the microphones of the phone; on Android the sound comes out beside the one in use. */
export interface SoundRoutes {
  loudspeaker: string | null;
  earpiece: string | null;
  /** With a wire or without. */
  headset: string | null;
}

const kinds: Record<keyof SoundRoutes, RegExp> = {
  loudspeaker: /speaker/i,
  earpiece: /earpiece/i,
  headset: /bluetooth|usb|wired|headset(?! earpiece)/i,
};

/** Nothing where the phone or the browser decides alone. The names are known once the microphone may be used. */
export async function soundRoutes(): Promise<SoundRoutes> {
  const devices = await navigator.mediaDevices.enumerateDevices().catch(() => []);
  const inputs = devices.filter(({ kind, deviceId }) => kind === 'audioinput' && deviceId !== 'default');
  const idOf = (name: RegExp) => inputs.find(({ label }) => name.test(label))?.deviceId ?? null;
  return {
    loudspeaker: idOf(kinds.loudspeaker),
    earpiece: idOf(kinds.earpiece),
    headset: idOf(kinds.headset),
  };
}
