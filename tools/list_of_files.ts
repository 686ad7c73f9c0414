import type { Plugin } from 'vite';

/**
 * Writes the map of all files out of its short form, in the page and before any other script: the name of each, two
 * letters that tell apart files of one name, and the marks of its present script and styles.
 */
const writeMap = (files: string): string => {
  const imports: Record<string, string> = {};
  for (const file of files.split(',')) {
    const [name, marks = ''] = file.split(' ');
    const lasting = `/assets/${name}-${marks.slice(0, 2)}`;
    imports[`${lasting}.js`] = `/assets/${name}-${marks.slice(2, 10)}.js`;
    if (marks[10]) imports[`${lasting}.css`] = `/assets/${name}-${marks.slice(10)}.css`;
  }
  return JSON.stringify({ imports });
};

const marked = /([\w.-]+)-([\w-]{8})\.(js|css)$/;

/** What stands for a file in the others, whatever it holds at present. Nothing but its own name decides about it. */
const shorten = (lasting: string) => lasting.replace(/(?<=-..).{6}(?=\.\w+$)/, '');

/** The map that a page with the list of files writes for its browser. */
export function readMap(page: string): string {
  const [, files = ''] = /\("([^"]+)"\);document\.head\.append/.exec(page) ?? [];
  return writeMap(files);
}

interface ImportMap {
  imports: Record<string, string>;
}

function listFiles({ imports }: ImportMap): string {
  const files = new Map<string, string>();
  const scriptsFirst = Object.entries(imports).sort(([a], [b]) => (a < b ? 1 : -1));
  for (const [lasting, present] of scriptsFirst) {
    const [, name, mark = ''] = marked.exec(lasting) ?? [];
    const key = `${name} ${mark.slice(0, 2)}`;
    files.set(key, (files.get(key) ?? '') + marked.exec(present)?.[2]);
  }
  return [...files]
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map((file) => file.join(''))
    .join();
}

/**
 * So that a change in one file changes no other's name, files call each other by lasting names, and the page maps
 * these to the present ones. Everybody pays for that map before she can sign in: a list that holds nothing twice
 * weighs half as much.
 */
export const listOfFiles: Plugin = {
  name: 'list-of-files',
  apply: 'build',
  // A file's mark is that of its contents before their lasting names are shortened: other rules need other marks.
  augmentChunkHash: () => 'short lasting names',
  generateBundle: {
    order: 'post',
    handler(_options, files) {
      const map = files['importmap.json'];
      const page = files['index.html'];
      if (map?.type !== 'asset' || page?.type !== 'asset') return;
      const { imports }: ImportMap = JSON.parse(String(map.source));
      for (const file of Object.values(files)) {
        if (file.type !== 'chunk') continue;
        file.code = file.code.replace(/(?<=\/)[\w.-]+-[\w-]{8}\.(js|css)/g, (name) =>
          `/assets/${name}` in imports ? shorten(name) : name,
        );
      }
      const script = `{const map=document.createElement("script");map.type="importmap";map.textContent=(${writeMap})("${listFiles({ imports })}");document.head.append(map)}`;
      page.source = String(page.source).replace(
        /<script type="importmap">.*?<\/script>/s,
        () => `<script>${script.replace(/\n\s*/g, '')}</script>`,
      );
      const written: ImportMap = JSON.parse(readMap(page.source));
      const lost = Object.entries(imports).find(
        ([name, present]) => written.imports[shorten(name)] !== present,
      );
      if (lost) this.error(`The page can't tell ${lost[1]} from another file: give it another name`);
    },
  },
};
