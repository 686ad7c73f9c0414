import { basename, resolve } from 'node:path';
import unpluginIcons from 'unplugin-icons/vite';
import type { Plugin } from 'vite';

const component = resolve('src/core/ui/brand/drawn_icon.tsx');

const circle = /<circle cx="([\d.]+)" cy="([\d.]+)" r="([\d.]+)"/;

/** A circle is two arcs, so that every shape is one text. */
function readShape(shape: string): string {
  if (/ (fill-opacity|opacity|stroke|transform)=/.test(shape))
    throw new Error(`An icon is more than its outlines: ${shape}`);
  const [x = 0, y, r = 0] = circle.exec(shape)?.slice(1).map(Number) ?? [];
  if (r) return `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`;
  const [, path] = /^<path[^>]* d="([^"]+)"/.exec(shape) ?? [];
  if (!path) throw new Error(`An icon has a shape that can't be drawn: ${shape}`);
  return path;
}

/** An icon shared by a few pages would be a file of its own, and weighs less in each view that shows it. */
const withTheirViews: Plugin = {
  name: 'icons-with-their-views',
  apply: 'build',
  enforce: 'pre',
  resolveId(name, view = '') {
    if (!name.startsWith('~icons/') || !/src.features/.test(view)) return null;
    return this.resolve(`${name}?in=${basename(view, '.tsx')}`, view, { skipSelf: true });
  },
};

/** An icon holds nothing but its shapes: a page shows dozens, and what they have in common is written once. */
export const icons = () => [
  withTheirViews,
  unpluginIcons({
    compiler: {
      extension: 'js',
      compiler(picture: string) {
        const shapes = (picture.match(/<(?!svg|\/)[^>]+>/g) ?? []).map(readShape);
        return `import { drawnIcon } from '${component}';
export default /* @__PURE__ */ drawnIcon(...${JSON.stringify(shapes)});`;
      },
    },
  }),
];
