import { createHash } from 'node:crypto';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { extname, join, normalize } from 'node:path';
import { brotliCompressSync, constants, gzipSync } from 'node:zlib';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.map': 'application/json',
  '.wasm': 'application/wasm',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.avif': 'image/avif',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.wav': 'audio/wav',
  '.mp3': 'audio/mpeg',
  '.woff2': 'font/woff2',
};
const compressible = /^text\/|json|svg|wasm/;

interface Served {
  modified: number;
  type: string;
  tag: string;
  plain: Buffer;
  compressed: Map<string, Buffer>;
}

const served = new Map<string, Served>();

/** Past quality 7 the last hundredth takes a hundred times as long, while nothing else is answered. */
const compressors: Record<string, (bytes: Buffer) => Buffer> = {
  br: (bytes) => brotliCompressSync(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 7 } }),
  gzip: (bytes) => gzipSync(bytes, { level: 9 }),
};

/** A file as it is now; a new build replaces what was kept of the old one. */
function read(path: string): Served {
  const modified = statSync(path).mtimeMs;
  const known = served.get(path);
  if (known?.modified === modified) return known;
  const plain = readFileSync(path);
  const tag = createHash('sha256').update(plain).digest('base64url').slice(0, 22);
  const type = types[extname(path)] ?? 'application/octet-stream';
  const file = { modified, type, tag, plain, compressed: new Map() };
  served.set(path, file);
  return file;
}

function compressed(file: Served, encoding: string): Buffer {
  const known = file.compressed.get(encoding);
  if (known) return known;
  const bytes = compressors[encoding]?.(file.plain) ?? file.plain;
  file.compressed.set(encoding, bytes);
  return bytes;
}

/** The built application. */
export function answerAppFile(request: Request, folder: string): Response {
  const { pathname } = new URL(request.url);
  const path = join(folder, normalize(decodeURIComponent(pathname)));
  const target = pathname.endsWith('/') ? join(path, 'index.html') : path;
  if (!existsSync(target) || !statSync(target).isFile()) return new Response('Not found', { status: 404 });

  const file = read(target);
  const accepted = request.headers.get('accept-encoding') ?? '';
  const encoding = compressible.test(file.type)
    ? ['br', 'gzip'].find((each) => accepted.includes(each))
    : undefined;
  const tag = `"${file.tag}${encoding ?? ''}"`;
  const headers = new Headers({
    'content-type': file.type,
    // The names of these files change with their contents.
    'cache-control': pathname.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
    etag: tag,
    vary: 'accept-encoding',
    // What a page can't ask for itself.
    'content-security-policy': "frame-ancestors 'none'",
    'cross-origin-opener-policy': 'same-origin',
    'x-content-type-options': 'nosniff',
  });
  if (request.headers.get('if-none-match') === tag) return new Response(null, { status: 304, headers });
  if (encoding) headers.set('content-encoding', encoding);
  return new Response(new Uint8Array(encoding ? compressed(file, encoding) : file.plain), { headers });
}
