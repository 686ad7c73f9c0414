import type { ReactNode } from 'react';
import type { PagePath } from './paths';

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

/** One location that the application knows. */
export interface Route {
  path: PagePath;
  build: (opened: OpenedLocation<Record<string, string>>) => ReactNode;
  /** The path of the page that lies below this one when somebody goes straight to it. */
  above: PagePath | null;
}

export const route = <Path extends PagePath>(
  path: Path,
  build: (opened: OpenedLocation<PathParams<Path>>) => ReactNode,
  above: PagePath | null = null,
): Route => ({ path, build: build as Route['build'], above });

/** One page of a location, with everything needed to build it. */
export interface RouteMatch {
  route: Route;
  /** The page's own location: its path and the query of the whole address. */
  location: string;
  params: Record<string, string>;
}

export const pathOf = (location: string): string => location.split('?', 1)[0] || '/';
/** With its question mark; empty without one. */
export const queryOf = (location: string) => location.slice(pathOf(location).length) as '' | `?${string}`;

const partsOf = (path: string): string[] => path.split('/').filter(Boolean);

/** What a link names ends up in the paths of requests: it has letters, digits, "-" and "_", or leads nowhere. */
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
    if (!/^[\w-]+$/.test(value)) return null;
    params[part.slice(1)] = value;
  }
  return params;
}

/** The route of a path; one that names the path in full wins over one with parameters. */
function findRoute(routes: readonly Route[], path: string): Route | undefined {
  return routes.find((known) => known.path === path) ?? routes.find((known) => matchPath(known.path, path));
}

/**
 * The page of whom a location names, where that is the one below: the child's for who acts for her, else the one that a
 * professional has. The record of who looks would be taken for the patient's.
 */
function pageOfNamed(path: string, above: PagePath | null, named: URLSearchParams): string | null {
  // What a professional has written or been shown is none of her own consultations.
  if (named.has('pro') && above === ('/records/consultations' satisfies PagePath))
    return '/pro-reports' satisfies PagePath;
  const id = named.get('patient');
  const isRepresented = named.has('acting') || named.has('label');
  const isRecord = above === ('/records' satisfies PagePath);
  if (!id || !(isRecord || (above == null && (isRepresented || path.startsWith('/pro/'))))) return null;
  return isRepresented ? `/family/${id}` : `/pro/patients/${id}`;
}

/** The pages of a location, the parent below the child; empty when no route knows it. */
export function matchLocation(routes: readonly Route[], location: string): RouteMatch[] {
  const path = pathOf(location);
  const query = queryOf(location);
  const named = new URLSearchParams(query);
  const matches: RouteMatch[] = [];
  let matched = findRoute(routes, path);
  while (matched) {
    const beginning = `/${partsOf(path).slice(0, partsOf(matched.path).length).join('/')}`;
    const params = matchPath(matched.path, beginning);
    // What lies below may have quite another address.
    const own = params ? beginning : matched.path;
    matches.unshift({ route: matched, location: own + query, params: params ?? {} });
    const { above } = matched;
    const page = pageOfNamed(path, above, named);
    if (page) return [...matchLocation(routes, page), ...matches];
    matched = routes.find((known) => known.path === above);
  }
  return matches;
}

/** All paths of the table that need no parameter. */
export const collectRoutePaths = (routes: readonly Route[]): Set<string> =>
  new Set(routes.map((known) => known.path).filter((path) => !path.includes(':')));
