export interface JoinedChanges<Fields> {
  /** What she has changed, and for the rest what stands there now. */
  joined: Fields;
  /** What somebody else has changed as well, to something else. */
  clashing: (keyof Fields)[];
}

/** Puts what was typed over what others have saved since the form was opened. */
export function joinChanges<Fields extends object>(
  opened: Fields,
  typed: Fields,
  now: Fields,
): JoinedChanges<Fields> {
  const names = Object.keys(typed) as (keyof Fields)[];
  const mine = names.filter((name) => typed[name] !== opened[name]);
  return {
    joined: { ...now, ...Object.fromEntries(mine.map((name) => [name, typed[name]])) },
    clashing: mine.filter((name) => now[name] !== opened[name] && now[name] !== typed[name]),
  };
}
