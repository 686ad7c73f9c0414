/** What a build is made with; see the README. An address may be relative to the application's own. */
const { VITE_BACKEND_URL, VITE_BACKEND_KEY, VITE_SERVICE_URL } = import.meta.env;

const absolute = (address: string): string => new URL(address, location.origin).href.replace(/\/$/, '');

export const isBackendConfigured = (): boolean => Boolean(VITE_BACKEND_URL && VITE_BACKEND_KEY);

export const backendSettings = () => ({
  url: absolute(VITE_BACKEND_URL ?? ''),
  publishableKey: VITE_BACKEND_KEY ?? '',
  /** The operator's own HTTP API. */
  serviceUrl: absolute(VITE_SERVICE_URL ?? ''),
});
