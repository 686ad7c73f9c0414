/** Tells all tabs that something is open in this one; answers what ends that. It ends with the tab, too. */
export function tellOpen(name: string): () => void {
  let close = () => {};
  const untilClosed = new Promise<void>((resolve) => {
    close = resolve;
  });
  void navigator.locks.request(name, () => untilClosed).catch(() => {});
  return close;
}

/** The names of what is open in any tab. */
export const listOpen = async (): Promise<unknown[]> =>
  ((await navigator.locks.query()).held ?? []).map(({ name }) => name);
