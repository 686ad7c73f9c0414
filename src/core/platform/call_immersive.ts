/** Lets the page take the room of a phone's own bars. A browser on a desk keeps its window, and any may refuse. */
export async function setCallImmersive(isOn: boolean): Promise<void> {
  if (isOn === (document.fullscreenElement != null) || !matchMedia('(pointer: coarse)').matches) return;
  try {
    if (isOn) await document.documentElement.requestFullscreen({ navigationUI: 'hide' });
    else await document.exitFullscreen();
  } catch {}
}
