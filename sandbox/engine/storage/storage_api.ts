import { type Bucket, largestFile } from '../../../contract/bucket';
import type { Caller } from '../caller';
import { callerOf, InvalidToken } from '../credentials';
import type { World } from '../world';
import type { BucketRules } from './bucket_rules';
import { contentsOf, openSignedLink, signedPath } from './links';
import {
  damaged,
  expired,
  incomplete,
  notAllowed,
  notFound,
  StorageRefusal,
  tooLarge,
} from './storage_refusal';

/** The name comes from outside and may be any other text. */
const bucketOf = (name: Bucket, { capabilities: { buckets } }: World): BucketRules | null =>
  Object.hasOwn(buckets, name) ? buckets[name] : null;

const ownerOf = (path: string): string => path.split('/')[0] ?? '';

/** Accents, emojis and some signs have no place in the name of a file. */
const possiblePath = /^[\w/!\-.*'() &$@=;:+,?]+$/;

/** Object storage, below its path. */
export async function answerStorage(request: Request, path: string, world: World): Promise<Response> {
  try {
    const [, action = '', place = '', name = ''] =
      /^object\/(?:(sign|authenticated)\/)?([^/]+)\/?(.*)$/.exec(path) ?? [];
    const bucket = place as Bucket;
    const object = decodeURIComponent(name);
    const line = `${request.method} ${action}`;
    if (line === 'GET sign' || line === 'HEAD sign') return openSignedLink(request, bucket, object, world);
    if (!request.headers.has('authorization')) {
      throw incomplete("headers must have required property 'authorization'");
    }
    const caller = callerOf(request, world);
    if (line === 'POST ') return await upload(request, bucket, object, caller, world);
    if (line === 'POST sign') return await signLinks(request, bucket, object, caller, world);
    // Nobody has the right to delete a file, and whoever asks for it isn't told.
    if (line === 'DELETE ') return Response.json([]);
    if (request.method === 'GET' && bucket) {
      const file = mustBeReadable(bucket, object, caller, world);
      return contentsOf(bucket, object, request, { 'cache-control': file.cacheControl }, world);
    }
    throw new StorageRefusal(404, 'NotFound', 'not_found', `Route ${request.method}:/${path} not found`);
  } catch (failure) {
    if (failure instanceof InvalidToken)
      return notAllowed(failure.message === 'JWT expired' ? expired : damaged).reply;
    if (failure instanceof StorageRefusal) return failure.reply;
    throw failure;
  }
}

async function upload(
  request: Request,
  bucketName: Bucket,
  path: string,
  caller: Caller,
  world: World,
): Promise<Response> {
  const bucket = bucketOf(bucketName, world);
  if (!bucket) throw new StorageRefusal(404, 'NoSuchBucket', 'Bucket not found', 'Bucket not found');
  if (!possiblePath.test(path)) {
    throw new StorageRefusal(400, 'InvalidKey', 'InvalidKey', `Invalid key: ${path}`);
  }
  const { bytes, contentType, cacheControl } = await contentsSent(request);
  if (!bucket.contentTypes.includes(contentType)) {
    const message = `mime type ${contentType} is not supported`;
    throw new StorageRefusal(415, 'InvalidMimeType', 'invalid_mime_type', message);
  }
  if (!caller.userId || !bucket.mayAdd(caller, ownerOf(path))) throw notAllowed();
  if (world.files.find(bucketName, path)) {
    // Nobody has the right to replace a file, so asking for it helps nobody.
    if (request.headers.get('x-upsert') === 'true') throw notAllowed();
    throw new StorageRefusal(409, 'KeyAlreadyExists', 'Duplicate', 'The resource already exists');
  }
  if (bytes.length > largestFile[bucketName]) throw tooLarge();
  const createdAt = world.clock.now();
  const file = { bucket: bucketName, path, ownerId: caller.userId, contentType, cacheControl, createdAt };
  const { id } = world.files.add(file, bytes);
  return Response.json({ Id: id, Key: `${bucketName}/${path}` });
}

/** The client sends a file as a form and anything else as it is, and then its type may say nothing more. */
async function contentsSent(request: Request) {
  const type = request.headers.get('content-type') ?? '';
  if (!type.startsWith('multipart/form-data')) {
    const cacheControl = request.headers.get('cache-control') ?? 'no-cache';
    return { bytes: new Uint8Array(await request.arrayBuffer()), contentType: type, cacheControl };
  }
  const form = await request.formData();
  const file = [...form.values()].find((value) => value instanceof Blob);
  if (!file) throw incomplete('No content provided');
  const cacheControl = `max-age=${form.get('cacheControl') ?? 3600}`;
  const [contentType = ''] = file.type.split(';');
  return { bytes: new Uint8Array(await file.arrayBuffer()), contentType, cacheControl };
}

function mustBeReadable(name: Bucket, path: string, caller: Caller, world: World) {
  const file = world.files.find(name, path);
  if (!file || !bucketOf(name, world)?.mayRead(caller, ownerOf(path), path, world)) throw notFound();
  return file;
}

async function signLinks(
  request: Request,
  bucket: Bucket,
  path: string,
  caller: Caller,
  world: World,
): Promise<Response> {
  const { expiresIn, paths }: { expiresIn: number; paths?: string[] } = await request.json();
  if (expiresIn < 1) throw incomplete('body/expiresIn must be >= 1');
  const link = (each: string): string => {
    mustBeReadable(bucket, each, caller, world);
    return signedPath(bucket, each, expiresIn, world);
  };
  if (!paths) return Response.json({ signedURL: link(path) });
  if (paths.length === 0) throw incomplete('body/paths must NOT have fewer than 1 items');
  const links = paths.map((each) => {
    try {
      return { path: each, signedURL: link(each), error: null };
    } catch (failure) {
      if (!(failure instanceof StorageRefusal)) throw failure;
      return {
        path: each,
        signedURL: null,
        error: 'Either the object does not exist or you do not have access to it',
      };
    }
  });
  return Response.json(links);
}
