/**
 * What the oldest browsers served lack and the application uses. It comes before everything else, and a browser that
 * has its own keeps that.
 */
function addMissing(type: object, members: object): void {
  for (const [name, value] of Object.entries(members))
    if (!(name in type)) Object.defineProperty(type, name, { value, configurable: true, writable: true });
}

addMissing(Array.prototype, {
  toSorted(this: unknown[], compare: (one: unknown, other: unknown) => number) {
    return [...this].sort(compare);
  },
  with(this: unknown[], index: number, value: unknown) {
    const changed = [...this];
    changed.splice(index, 1, value);
    return changed;
  },
});

addMissing(String.prototype, {
  toWellFormed(this: string) {
    return this.replace(/\p{Surrogate}/gu, '\ufffd');
  },
});

addMissing(AbortSignal, {
  any(signals: AbortSignal[]) {
    const first = new AbortController();
    for (const signal of signals) {
      const follow = () => first.abort(signal.reason);
      if (signal.aborted) follow();
      else signal.addEventListener('abort', follow, { signal: first.signal });
    }
    return first.signal;
  },
});

// What is drawn last stands above the page all the same.
addMissing(HTMLElement.prototype, { showPopover() {} });
