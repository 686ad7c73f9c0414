export type Together<Union> = (Union extends unknown ? (each: Union) => void : never) extends (
  all: infer All,
) => void
  ? All
  : never;

/** One table of several. Of two entries under one name the later one would win without anybody seeing it. */
export function join<const Parts extends readonly object[]>(parts: Parts): Together<Parts[number]> {
  const all = {};
  for (const part of parts) {
    for (const name of Object.keys(part)) {
      if (Object.hasOwn(all, name)) throw new Error(`"${name}" stands there twice`);
    }
    Object.assign(all, part);
  }
  return all as Together<Parts[number]>;
}
