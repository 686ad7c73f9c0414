// Folders stand above each other: no two of them may need each other, not even by way of others.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';

/** `src/core/ui`, `src/features/record`, `src/app` or `sandbox/record`. */
const roomOf = (path) => /^(?:src\/(?:core|features)\/\w+|src\/app|sandbox\/\w+)(?=\/)/.exec(path)?.[0];

/** What joins all folders of the sandbox, such as `sandbox/tables.ts`: they may know its types only. */
const joinsAll = (path) => /^sandbox\/\w+$/.test(path);

/** By the folder that needs another, the files behind the arrow. */
const arrows = new Map();
const problems = [];
const files = ['src', 'sandbox'].flatMap((folder) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((name) => join(folder, name)),
);
for (const file of files) {
  const room = roomOf(file);
  if (!room || !/(?<!\.test)\.tsx?$/.test(file)) continue;
  for (const [, isType, path] of readFileSync(file, 'utf8').matchAll(
    /(import type [^']*)?(?:from|import) ?\(?'(\.[^']+)'/g,
  )) {
    const target = normalize(join(dirname(file), path));
    if (joinsAll(target) && !isType) problems.push(`Upwards: ${file} needs ${path}`);
    const needed = roomOf(target);
    if (!needed || needed === room) continue;
    if (!arrows.has(room)) arrows.set(room, new Map());
    arrows.get(room).set(needed, `${file} needs ${path}`);
  }
}

const settled = new Set();

/** The way back to a folder that stands above already; none when everything below is in order. */
function circleFrom(room, above) {
  if (above.includes(room)) return [...above.slice(above.indexOf(room)), room];
  if (settled.has(room)) return null;
  for (const needed of arrows.get(room)?.keys() ?? []) {
    const circle = circleFrom(needed, [...above, room]);
    if (circle) return circle;
  }
  settled.add(room);
  return null;
}

// Features stand on the core, and the rest of the application on both.
const floors = ['src/core', 'src/features', 'src/app', 'sandbox'];
const floorOf = (room) => floors.findIndex((floor) => room.startsWith(floor));
for (const [room, needs] of arrows) {
  for (const [needed, why] of needs) if (floorOf(needed) > floorOf(room)) problems.push(`Upwards: ${why}`);
}
for (const room of arrows.keys()) {
  const circle = circleFrom(room, []);
  if (!circle) continue;
  const steps = circle.slice(1).map((needed, index) => `  ${arrows.get(circle[index]).get(needed)}`);
  problems.push(`These folders need each other:\n${steps.join('\n')}`);
  break;
}
if (problems.length > 0) {
  console.error(problems.join('\n'));
  process.exit(1);
}
