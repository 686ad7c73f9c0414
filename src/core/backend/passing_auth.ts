import { AuthClient, type GoTrueClient } from '@supabase/auth-js';
import { headersOf } from './request_headers';
import { backendSettings } from './settings';

const longestAnswer = 15_000;

/**
 * A client of the authentication service for one errand, such as a new password. The session that it gets stays in
 * this tab and opens nothing else; whoever is signed in on this phone stays so.
 */
export function createPassingAuth(storageKey: string): GoTrueClient {
  const { url, publishableKey } = backendSettings();
  return new AuthClient({
    url: `${url}/auth/v1`,
    headers: headersOf(publishableKey),
    fetch: (input, init) => fetch(input, { ...init, signal: AbortSignal.timeout(longestAnswer) }),
    storageKey,
    storage: sessionStorage,
    autoRefreshToken: false,
    detectSessionInUrl: false,
  });
}
