import { createServer } from 'vite';

interface RouteTable {
  /** The paths of all locations, as the application's own table holds them. */
  paths: string[];
  /** Whether the application lets somebody in, by what the backend says about where her account stands. */
  mayOpen(path: string, onboardingAnswer: unknown): boolean;
}

/** Asks the application itself, so that a new page is known here as soon as it is known there. */
export async function readRouteTable(): Promise<RouteTable> {
  const server = await createServer({
    appType: 'custom',
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, hmr: false, ws: false, watch: null },
  });
  const load = (module: string) => server.ssrLoadModule(`/src/${module}`);
  const { shellRoutes } = await load('app/entrance/routes.tsx');
  const { routes } = await load('app/routes.tsx');
  const { routerRedirect } = await load('app/redirect.ts');
  const { OnboardingState } = await load('core/account/onboarding.ts');
  await server.close();
  return {
    paths: [...shellRoutes, ...routes].map(({ path }: { path: string }) => path),
    mayOpen: (path, answer) =>
      answer === null
        ? routerRedirect(path, 'signedOut', { is: 'loading' }) === null
        : routerRedirect(path, 'active', { is: 'known', state: new OnboardingState(answer) }) === null,
  };
}
