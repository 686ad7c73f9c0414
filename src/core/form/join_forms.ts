import { isMap, type JsonMap } from '../backend/json_map';
import { isSameContent } from '../backend/same_content';

/** Adds to what is kept of a form what was changed in a copy of it, which has started from what stood there before. */
export function joinForms(before: JsonMap, changed: JsonMap, kept: JsonMap): JsonMap {
  const joined = Object.keys({ ...kept, ...changed }).map((name) => {
    const [was, is, other] = [before[name], changed[name], kept[name]];
    if (isSameContent(was, is)) return [name, other];
    return [name, isMap(is) && isMap(other) ? joinForms(isMap(was) ? was : {}, is, other) : is];
  });
  return Object.fromEntries(joined.filter(([, value]) => value !== undefined));
}
