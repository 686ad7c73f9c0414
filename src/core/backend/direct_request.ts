import { headersOf } from './request_headers';
import { backendSettings } from './settings';

/** Sends what can't wait for the client, or outlives its session. */
export function sendDirectly(
  path: string,
  token: string | undefined,
  body: object | undefined,
  options: RequestInit,
): Promise<Response> {
  const { url, publishableKey } = backendSettings();
  return fetch(`${url}/${path}`, {
    ...options,
    method: 'POST',
    headers: {
      ...headersOf(publishableKey, token),
      'Content-Type': 'application/json',
      // The authentication service lets no request in that carries this.
      ...(path.startsWith('rest/') && { 'Content-Profile': 'app' }),
    },
    body: JSON.stringify(body),
  });
}
