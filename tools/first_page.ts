import { rmSync } from 'node:fs';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import {
  type BuildEnvironmentOptions,
  build,
  type HtmlTagDescriptor,
  type Plugin,
  type PluginOption,
  type Rolldown,
} from 'vite';

type Draw = typeof import('../src/app/first_page/draw');

/**
 * Writes the first pages into the application's page, so that they can be read and filled in before the application
 * has come. `views` are the plugins that views need.
 */
export function firstPage(views: () => PluginOption[]): Plugin {
  const common = { configFile: false, publicDir: false, logLevel: 'warn' } as const;
  let folder = '';
  let target: BuildEnvironmentOptions['target'];

  async function draw() {
    const outDir = `${folder}/.first_page`;
    const rolldownOptions = { output: { codeSplitting: false } };
    const output = { ssr: 'src/app/first_page/draw.tsx', outDir, assetsInlineLimit: 0, rolldownOptions };
    await build({ ...common, plugins: views(), ssr: { noExternal: true }, build: output });
    const templates: HtmlTagDescriptor[] = [];
    for (const lang of ['fr', 'en']) {
      // As on a phone that speaks the language when it loads the file.
      Object.defineProperty(globalThis, 'navigator', { configurable: true, value: { languages: [lang] } });
      const { drawFirstPages }: Draw = await import(`${pathToFileURL(outDir)}/draw.js?${lang}${Date.now()}`);
      for (const [page, children] of Object.entries(drawFirstPages())) {
        // The page's policy refuses styles that stand in its text.
        const text = children.replaceAll(' style=', ' data-style=');
        templates.push({
          tag: 'template',
          attrs: { 'data-page': page, lang },
          children: text,
          injectTo: 'body',
        });
      }
    }
    rmSync(outDir, { recursive: true });
    return templates;
  }

  async function buildScript(): Promise<string> {
    const lib = { entry: 'src/app/first_page/show.ts', formats: ['iife' as const], name: 'show' };
    const built = await build({ ...common, build: { target, lib, write: false } });
    const [{ output }] = built as Rolldown.RolldownOutput[] as [Rolldown.RolldownOutput];
    return output[0].code;
  }

  return {
    name: 'first-page',
    apply: 'build',
    configResolved(config) {
      folder = resolve(config.root, config.build.outDir);
      target = config.build.target;
    },
    transformIndexHtml: {
      order: 'post',
      async handler(html) {
        const [templates, script] = await Promise.all([draw(), buildScript()]);
        return {
          // The script starts it, once the first page shows.
          html: html.replace(
            /<script type="module" crossorigin src="([^"]+)"><\/script>/,
            '<link rel="modulepreload" id="application" crossorigin href="$1">',
          ),
          tags: [...templates, { tag: 'script', children: script, injectTo: 'body' }],
        };
      },
    },
  };
}
