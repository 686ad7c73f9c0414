/** Tells this tab and all others that what is kept under the name has changed. */
export function announceChange(name: string): void {
  const channel = new BroadcastChannel(name);
  channel.postMessage(null);
  channel.close();
}

/** Answers what ends the listening. */
export function onAnnounced(name: string, run: () => void): () => void {
  const channel = new BroadcastChannel(name);
  channel.onmessage = run;
  return () => channel.close();
}
