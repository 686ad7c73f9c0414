import { rmSync } from 'node:fs';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import {
  type BuildEnvironmentOptions,
  build,
  type HtmlTagDescriptor,
  type InlineConfig,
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
  const common: InlineConfig = { configFile: false, publicDir: false, logLevel: 'warn' };
  let folder = '';
  let target: BuildEnvironmentOptions['target'];

  async function draw() {
    const outDir = `${folder}/.first_page`;
    const rolldownOptions = { output: { codeSplitting: false } };
    const output = {
      ssr: 'src/app/first_page/draw.tsx',
      outDir,
      emptyOutDir: true,
      assetsInlineLimit: 0,
      rolldownOptions,
    };
    await build({ ...common, plugins: views(), ssr: { noExternal: true }, build: output });
    const templates: HtmlTagDescriptor[] = [];
    let notice = '';
    for (const lang of ['fr', 'en']) {
      // As on a phone that speaks the language when it loads the file.
      Object.defineProperty(globalThis, 'navigator', { configurable: true, value: { languages: [lang] } });
      const { drawFirstPages, drawNotice }: Draw = await import(
        `${pathToFileURL(outDir)}/draw.js?${lang}${Date.now()}`
      );
      notice = drawNotice();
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
    return { templates, notice };
  }

  async function buildScript(name: string, target: BuildEnvironmentOptions['target']) {
    const lib = { entry: `src/app/first_page/${name}.ts`, formats: ['iife' as const], name };
    const built = await build({ ...common, build: { target, lib, write: false } });
    const [{ output }] = built as Rolldown.RolldownOutput[] as [Rolldown.RolldownOutput];
    return { tag: 'script', children: output[0].code, injectTo: 'body' as const };
  }

  return {
    name: 'first-page',
    apply: 'build',
    configResolved(config) {
      common.mode = config.mode;
      folder = resolve(config.root, config.build.outDir);
      target = config.build.target;
    },
    transformIndexHtml: {
      order: 'post',
      async handler(html) {
        const [{ templates, notice }, check, show] = await Promise.all([
          draw(),
          // Browsers that are too old have to understand why.
          buildScript('check', 'es2015'),
          buildScript('show', target),
        ]);
        return {
          // The script starts it, once the first page shows.
          html: html.replace(
            /<script type="module" crossorigin src="([^"]+)"><\/script>/,
            '<link rel="modulepreload" id="application" crossorigin href="$1">',
          ),
          tags: [
            check,
            ...templates,
            show,
            { tag: 'aside', attrs: { id: 'unchecked' }, children: notice, injectTo: 'body' },
          ],
        };
      },
    },
  };
}
