import type { Bucket } from '../../../contract/bucket';
import { readToken, signToken } from '../auth/tokens';
import type { World } from '../world';
import { damaged, expired, notFound, StorageRefusal } from './storage_refusal';

/** Where anybody can read the file for that many seconds, below the address of the storage. */
export function signedPath(bucket: Bucket, path: string, seconds: number, world: World): string {
  const expiry = Math.floor(world.clock.milliseconds() / 1000) + seconds;
  const token = signToken({ url: `${bucket}/${path}`, exp: expiry }, world.signingKey);
  return `/object/sign/${bucket}/${path}?token=${token}`;
}

const invalidLink = (why: string) => new StorageRefusal(400, 'InvalidJWT', 'InvalidJWT', why);

export function openSignedLink(request: Request, bucket: Bucket, path: string, world: World): Response {
  const { searchParams } = new URL(request.url);
  const claims = readToken(searchParams.get('token') ?? '', world.signingKey);
  if (!claims) throw invalidLink(damaged);
  if (claims.url !== `${bucket}/${path}`) {
    throw new StorageRefusal(400, 'InvalidSignature', 'InvalidSignature', 'Invalid signature');
  }
  const end = Number(claims.exp) * 1000;
  if (end < world.clock.milliseconds()) throw invalidLink(expired);

  const headers: Record<string, string> = { expires: new Date(end).toUTCString() };
  const name = searchParams.get('download');
  if (name !== null) headers['content-disposition'] = `attachment; filename="${encodeURIComponent(name)}"`;
  return contentsOf(bucket, path, request, headers, world);
}

/** All of a file, or the range of it that a player asks for. */
export function contentsOf(
  bucket: Bucket,
  path: string,
  request: Request,
  more: Record<string, string>,
  world: World,
): Response {
  const file = world.files.find(bucket, path);
  const bytes = file && world.files.bytesOf(file);
  if (!bytes) throw notFound();
  const headers = {
    'content-type': file.contentType,
    'accept-ranges': 'bytes',
    etag: `"${file.id}"`,
    'last-modified': new Date(file.createdAt).toUTCString(),
    ...more,
  };
  if (request.method === 'HEAD') return new Response(null, { headers });
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.get('range') ?? '') ?? [];
  if (from === undefined) return new Response(new Uint8Array(bytes), { headers });
  const last = Math.min(to ? Number(to) : bytes.length, bytes.length - 1);
  if (Number(from) > last) return new Response('invalid range provided', { status: 416 });
  return new Response(new Uint8Array(bytes.subarray(Number(from), last + 1)), {
    status: 206,
    headers: { ...headers, 'content-range': `bytes ${from}-${last}/${bytes.length}` },
  });
}
