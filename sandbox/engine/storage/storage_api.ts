import type { Bucket } from '../../../contract/bucket';
import { readToken, signToken } from '../auth/tokens';
import type { Caller } from '../caller';
import { callerOf, InvalidToken } from '../credentials';
import type { World } from '../world';

class StorageError extends Error {
  constructor(
    readonly statusCode: number,
    readonly error: string,
    message: string,
  ) {
    super(message);
  }
}

const notFound = () => new StorageError(404, 'not_found', 'Object not found');
const notAllowed = () => new StorageError(403, 'Unauthorized', 'new row violates row-level security policy');

/** The name comes from outside and may be any other text. */
function bucketOf(name: Bucket, { capabilities: { buckets } }: World) {
  if (Object.hasOwn(buckets, name)) return buckets[name];
  throw new StorageError(404, 'Bucket not found', 'Bucket not found');
}

const ownerOf = (path: string): string => path.split('/')[0] ?? '';

/** Object storage, below its path. */
export async function answerStorage(request: Request, path: string, world: World): Promise<Response> {
  try {
    const [, action = '', place = '', name = ''] =
      /^object\/(?:(sign|authenticated)\/)?([^/]+)\/?(.*)$/.exec(path) ?? [];
    const bucket = place as Bucket;
    const object = decodeURIComponent(name);
    const line = `${request.method} ${action}`;
    if (line === 'GET sign') return openSignedLink(request, bucket, object, world);
    const caller = callerOf(request, world);
    if (line === 'POST ') return await upload(request, bucket, object, caller, world);
    if (line === 'POST sign') return await signLinks(request, bucket, object, caller, world);
    if (request.method === 'GET' && bucket) {
      mustBeReadable(bucket, object, caller, world);
      return contentsOf(bucket, object, world);
    }
    throw new StorageError(404, 'not_found', `Route ${request.method}:/${path} not found`);
  } catch (failure) {
    if (failure instanceof InvalidToken)
      return errorResponse(new StorageError(403, 'Unauthorized', failure.message));
    if (failure instanceof StorageError) return errorResponse(failure);
    throw failure;
  }
}

/** The status of the reply is always 400; the one that is meant stands in the body. */
const errorResponse = ({ statusCode, error, message }: StorageError): Response =>
  Response.json({ statusCode: String(statusCode), error, message }, { status: 400 });

async function upload(
  request: Request,
  bucketName: Bucket,
  path: string,
  caller: Caller,
  world: World,
): Promise<Response> {
  const bucket = bucketOf(bucketName, world);
  if (!caller.userId || !path || !bucket.mayAdd(caller, ownerOf(path))) throw notAllowed();
  const { bytes, contentType, cacheControl } = await contentsSent(request);
  if (!bucket.contentTypes.includes(contentType)) {
    throw new StorageError(415, 'invalid_mime_type', `mime type ${contentType} is not supported`);
  }
  if (bytes.length > bucket.maxBytes) {
    throw new StorageError(413, 'Payload too large', 'The object exceeded the maximum allowed size');
  }
  if (world.files.find(bucketName, path)) {
    // Nobody has the right to replace a file, so asking for it helps nobody.
    if (request.headers.get('x-upsert') === 'true') throw notAllowed();
    throw new StorageError(409, 'Duplicate', 'The resource already exists');
  }
  const createdAt = world.clock.now();
  const file = { bucket: bucketName, path, ownerId: caller.userId, contentType, cacheControl, createdAt };
  const { id } = world.files.add(file, bytes);
  return Response.json({ Id: id, Key: `${bucketName}/${path}` });
}

/** The client sends a file as a form and anything else as it is. */
async function contentsSent(request: Request) {
  const type = request.headers.get('content-type') ?? '';
  if (!type.startsWith('multipart/form-data')) {
    const cacheControl = request.headers.get('cache-control') ?? 'no-cache';
    return { bytes: new Uint8Array(await request.arrayBuffer()), contentType: mediaType(type), cacheControl };
  }
  const form = await request.formData();
  const file = [...form.values()].find((value) => value instanceof Blob);
  if (!file) throw new StorageError(400, 'invalid_request', 'No file in the form');
  const cacheControl = `max-age=${form.get('cacheControl') ?? 3600}`;
  return { bytes: new Uint8Array(await file.arrayBuffer()), contentType: mediaType(file.type), cacheControl };
}

const mediaType = (header: string): string => header.split(';')[0]?.trim() ?? '';

function mustBeReadable(bucket: Bucket, path: string, caller: Caller, world: World): void {
  const isAllowed = bucketOf(bucket, world).mayRead(caller, ownerOf(path), path, world);
  if (!isAllowed || !world.files.find(bucket, path)) throw notFound();
}

/** Where anybody can read the file for that many seconds, below the address of the storage. */
export function signedPath(bucket: Bucket, path: string, seconds: number, world: World): string {
  const expiry = Math.floor(world.clock.milliseconds() / 1000) + seconds;
  const token = signToken({ url: `${bucket}/${path}`, exp: expiry }, world.signingKey);
  return `/object/sign/${bucket}/${path}?token=${token}`;
}

async function signLinks(
  request: Request,
  bucket: Bucket,
  path: string,
  caller: Caller,
  world: World,
): Promise<Response> {
  const { expiresIn, paths }: { expiresIn: number; paths?: string[] } = await request.json();
  const link = (each: string): string => {
    mustBeReadable(bucket, each, caller, world);
    return signedPath(bucket, each, expiresIn, world);
  };
  if (!paths) return Response.json({ signedURL: link(path) });
  const links = paths.map((each) => {
    try {
      return { path: each, signedURL: link(each), error: null };
    } catch (failure) {
      if (!(failure instanceof StorageError)) throw failure;
      return {
        path: each,
        signedURL: null,
        error: 'Either the object does not exist or you do not have access to it',
      };
    }
  });
  return Response.json(links);
}

function openSignedLink(request: Request, bucket: Bucket, path: string, world: World): Response {
  const claims = readToken(new URL(request.url).searchParams.get('token') ?? '', world.signingKey);
  if (claims?.url !== `${bucket}/${path}`)
    throw new StorageError(400, 'InvalidSignature', 'The url do not match the signature');
  if (Number(claims.exp) * 1000 < world.clock.milliseconds()) {
    throw new StorageError(400, 'InvalidJWT', '"exp" claim timestamp check failed');
  }
  return contentsOf(bucket, path, world);
}

function contentsOf(bucket: Bucket, path: string, world: World): Response {
  const file = world.files.find(bucket, path);
  const bytes = file && world.files.bytesOf(file);
  if (!bytes) throw notFound();
  return new Response(new Uint8Array(bytes), {
    headers: { 'content-type': file.contentType, 'cache-control': file.cacheControl },
  });
}
