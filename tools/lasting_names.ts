import type { Plugin } from 'vite';

interface ImportMap {
  imports: Record<string, string>;
}

const mark = /-[\w-]{8}(?=\.(js|css)$)/;

/**
 * The page maps the lasting names of all files to their present ones, and everybody pays for that map before she can sign
 * in. So a lasting name is the file's own without its mark, wherever no other file has the same, and alike names stand
 * together, which compresses better.
 */
export const lastingNames: Plugin = {
  name: 'lasting-names',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_options, files) {
      const map = files['importmap.json'];
      if (map?.type !== 'asset') return;
      const { imports }: ImportMap = JSON.parse(String(map.source));
      const shortOf = (name: string) => name.replace(mark, '');
      const taken = Object.keys(imports).map(shortOf);
      const isAlone = (short: string) => taken.indexOf(short) === taken.lastIndexOf(short);
      const lastingOf = (name: string) => (isAlone(shortOf(name)) ? shortOf(name) : name);
      const lasting = new Map(Object.keys(imports).map((name) => [name, lastingOf(name)]));
      const shorten = (code: string) =>
        code.replace(/(?<=\/)[\w.-]+-[\w-]{8}\.(js|css)/g, (name) =>
          (lasting.get(`/assets/${name}`) ?? name).replace('/assets/', ''),
        );
      for (const file of Object.values(files)) if (file.type === 'chunk') file.code = shorten(file.code);
      const page = files['index.html'];
      if (page?.type !== 'asset') return;
      const sorted = Object.entries(imports)
        .map(([name, present]) => [lastingOf(name), present] as const)
        .sort(([a], [b]) => (a < b ? -1 : 1));
      page.source = String(page.source).replace(/(?<=<script type="importmap">).*?(?=<\/script>)/s, () =>
        JSON.stringify({ imports: Object.fromEntries(sorted) }),
      );
    },
  },
};
