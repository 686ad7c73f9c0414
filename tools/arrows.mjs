// The application's folders stand above each other: no two of them may need each other, not even by way of others.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';

/** `src/core/ui`, `src/features/record` or `src/app`. */
const roomOf = (path) =>
  /^src\/(?:core|features)\/\w+(?=\/)/.exec(path)?.[0] ?? /^src\/app(?=\/)/.exec(path)?.[0];

/** By the folder that needs another, the files behind the arrow. */
const arrows = new Map();
for (const name of readdirSync('src', { recursive: true, encoding: 'utf8' })) {
  const file = join('src', name);
  const room = roomOf(file);
  if (!room || !/(?<!\.test)\.tsx?$/.test(file)) continue;
  for (const [, path] of readFileSync(file, 'utf8').matchAll(/(?:from|import) ?\(?'(\.[^']+)'/g)) {
    const needed = roomOf(normalize(join(dirname(file), path)));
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
const floors = ['src/core', 'src/features', 'src/app'];
const floorOf = (room) => floors.findIndex((floor) => room.startsWith(floor));
const problems = [...arrows].flatMap(([room, needs]) =>
  [...needs].filter(([needed]) => floorOf(needed) > floorOf(room)).map(([, why]) => `Upwards: ${why}`),
);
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
