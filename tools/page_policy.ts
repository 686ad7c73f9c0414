import { createHash } from 'node:crypto';
import type { Plugin } from 'vite';
import { textCellStyle } from '../src/core/text/sheet.ts';
import { readMap } from './list_of_files.ts';

/** Nothing for an address behind the application's own; one that can't be read ends the build. */
const originOf = (address = ''): string[] => (/^(\/|$)/.test(address) ? [] : [new URL(address).origin]);

/** Where the push service's own client registers a phone. */
const pushService = [
  'https://fcmregistrations.googleapis.com',
  'https://firebaseinstallations.googleapis.com',
];

const hashOf = (text: string): string => `sha256-${createHash('sha256').update(text).digest('base64')}`;

/** What the page may load and reach besides what comes from its own address. */
function policyFor(settings: Record<string, string>, hashes: string[]): string {
  const backend = originOf(settings.VITE_BACKEND_URL);
  // A call holds one lasting connection; when that fails, its client asks over HTTPS for the reason.
  const calls = originOf(settings.VITE_CALL_URL).flatMap((origin) => [origin, origin.replace(/^ws/, 'http')]);
  const allowed = {
    'default-src': ["'self'"],
    'script-src': ["'self'", ...hashes.map((hash) => `'${hash}'`)],
    // The browser looks at a copied table as if it stood in the page.
    'style-src': ["'self'", "'unsafe-hashes'", `'${hashOf(textCellStyle)}'`],
    'connect-src': [
      "'self'",
      'blob:',
      ...backend,
      ...originOf(settings.VITE_SERVICE_URL),
      ...calls,
      ...(settings.VITE_PUSH_API_KEY ? pushService : []),
    ],
    'img-src': ["'self'", 'blob:', 'data:', ...backend],
    'media-src': ["'self'", 'blob:', ...backend],
    'base-uri': ["'none'"],
    'form-action': ["'none'"],
  };
  return Object.entries(allowed)
    .map(([what, sources]) => `${what} ${[...new Set(sources)].join(' ')}`)
    .join('; ');
}

/** The list of all files comes first; its hash names the version. The map that it writes counts as a script too. */
export const hashesOfScripts = (page: string): string[] =>
  [...[...page.matchAll(/<script>(.*?)<\/script>/gs)].map(([, text = '']) => text), readMap(page)].map(
    hashOf,
  );

/**
 * Writes the content security policy into the page. As a header it would have to change with each version, in the
 * same moment as the page.
 */
export const pagePolicy: Plugin = {
  name: 'page-policy',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_options, files) {
      // The page holds it already.
      delete files['importmap.json'];
      const page = files['index.html'];
      if (page?.type !== 'asset') return;
      const text = String(page.source);
      const policy = policyFor(this.environment.getTopLevelConfig().env, hashesOfScripts(text));
      page.source = text.replace(
        /<meta charset=.*/,
        `$&
    <meta http-equiv="content-security-policy" content="${policy}" />`,
      );
    },
  },
};
