import type { ReactNode } from 'react';

/** The names behind the colons of a pattern: `{ id: string }` for '/connect/:id'. */
export type PathParams<Path extends string> = Path extends `${string}:${infer Name}/${infer Rest}`
  ? { [Key in Name]: string } & PathParams<`/${Rest}`>
  : Path extends `${string}:${infer Name}`
    ? { [Key in Name]: string }
    : object;

export interface OpenedLocation<Params> {
  params: Params;
  query: URLSearchParams;
  /** What the caller passed beside the location; it never stands in the address and is gone after a reload. */
  extra: unknown;
}

/** One location that the application knows, with the pages that lie above it. */
export interface Route {
  path: string;
  build: (opened: OpenedLocation<Record<string, string>>) => ReactNode;
  /** Going to a child's location puts this page below the child's. */
  children: Route[];
}

export function route<Path extends string>(
  path: Path,
  build: (opened: OpenedLocation<PathParams<Path>>) => ReactNode,
  children: Route[] = [],
): Route {
  return { path, build: build as Route['build'], children };
}

/** One page of a location, with everything needed to build it. */
export interface RouteMatch {
  route: Route;
  /** The page's own location: its path and the query of the whole address. */
  location: string;
  params: Record<string, string>;
}

export const pathOf = (location: string): string => location.split('?', 1)[0] || '/';
const queryOf = (location: string): string => location.slice(pathOf(location).length);

const partsOf = (path: string): string[] => path.split('/').filter(Boolean);

function matchPath(pattern: string, path: string): Record<string, string> | null {
  const expected = partsOf(pattern);
  const given = partsOf(path);
  if (expected.length !== given.length) return null;
  const params: Record<string, string> = {};
  for (const [index, part] of expected.entries()) {
    const value = given[index] ?? '';
    if (!part.startsWith(':')) {
      if (part !== value) return null;
      continue;
    }
    try {
      params[part.slice(1)] = decodeURIComponent(value);
    } catch {
      return null;
    }
  }
  return params;
}

/** The chain of routes to a path, the parent first; fixed names win over parameters by their order in the table. */
function findChain(routes: readonly Route[], path: string): Route[] | null {
  for (const candidate of routes) {
    if (matchPath(candidate.path, path)) return [candidate];
    const below = findChain(candidate.children, path);
    if (below) return [candidate, ...below];
  }
  return null;
}

/** The pages of a location, the parent below the child; empty when no route knows it. */
export function matchLocation(routes: readonly Route[], location: string): RouteMatch[] {
  const path = pathOf(location);
  const query = queryOf(location);
  const chain = findChain(routes, path) ?? [];
  return chain.map((matched) => {
    const own = `/${partsOf(path).slice(0, partsOf(matched.path).length).join('/')}`;
    return { route: matched, location: own + query, params: matchPath(matched.path, own) ?? {} };
  });
}

/** All paths of the table that need no parameter. */
export function collectRoutePaths(routes: readonly Route[]): Set<string> {
  const paths = new Set<string>();
  const walk = (level: readonly Route[]) => {
    for (const { path, children } of level) {
      if (!path.includes(':')) paths.add(path);
      walk(children);
    }
  };
  walk(routes);
  return paths;
}
