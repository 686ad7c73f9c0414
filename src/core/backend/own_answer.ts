import { backendIsAway } from '../errors/first_words';

const isPage = ({ headers }: Response): boolean =>
  headers.get('Content-Type')?.startsWith('text/html') ?? false;

/**
 * While the backend is out of reach something on the way to it answers, or the backend says that it can't. Whoever asks
 * must not take that for a refusal: it fails like a request that got no answer.
 */
export function mustBeOwnAnswer(reply: Response): Response {
  if (reply.status === 429 || reply.status >= 500) throw new TypeError(backendIsAway);
  // As a network shows it that one has to sign in to.
  if (isPage(reply)) throw new TypeError('Failed to fetch');
  return reply;
}
