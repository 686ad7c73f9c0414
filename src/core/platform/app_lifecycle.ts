/** Runs each time the application comes back to the foreground. */
export function onResume(run: () => void): () => void {
  const check = () => {
    if (document.visibilityState === 'visible') run();
  };
  document.addEventListener('visibilitychange', check);
  return () => document.removeEventListener('visibilitychange', check);
}
