import { expect, test } from 'vitest';
import { countStepsBack, type Place, parentLocationOf, recordNavigation, stepBack } from './back';
import { matchLocation, route } from './route';

const page = () => null;
const routes = [
  route('/', page),
  route('/welcome', page),
  route('/sign-in', page),
  route('/sign-up', page),
  route('/sign-up/form', page, '/sign-up'),
  route('/connect', page),
  route('/connect/:id', page),
  route('/call/:id', page),
  route('/medications', page),
  route('/records', page),
  route('/records/timeline', page, '/records'),
  route('/records/consultations', page, '/records'),
  route('/records/consultations/report/:id', page, '/records/consultations'),
  route('/pro', page),
  route('/pro/patients', page, '/pro'),
  route('/pro/patients/:id', page, '/pro/patients'),
  route('/pro/patients/:id/prescribe', page, '/pro/patients/:id'),
  route('/family', page),
  route('/family/:id', page, '/family'),
  route('/family/add', page, '/family'),
  route('/pro/access-rights', page),
  route('/pro-reports', page),
  route('/profile', page),
  route('/personal-info', page, '/profile'),
  route('/smart-health', page),
  route('/measurements/temperature', page, '/smart-health'),
];

/** Goes to the locations one after the other and answers where going back then leads, step by step. */
function wayBack(...visited: string[]): string[] {
  let history: readonly string[] = [];
  for (const location of visited) history = recordNavigation(history, location);
  const last = visited.at(-1) ?? '/';
  let place: Place = {
    pages: matchLocation(routes, last).map((match) => match.location),
    steps: [],
    history,
  };
  const way: string[] = [];
  for (let next = stepBack(routes, place); next; next = stepBack(routes, place)) {
    place = next;
    way.push(place.pages.findLast((location) => location !== null) ?? '');
    if (way.length > 50) throw new Error(`Going back never ends: ${way.slice(0, 6)}`);
  }
  return way;
}

test.each([
  ['/connect', '/'],
  ['/connect/abc', '/connect'],
  ['/records/consultations/report/abc', '/records/consultations'],
  ['/pro/patients/abc/prescribe', '/pro/patients'],
  ['/call/abc', '/'],
  ['/sign-up/form', '/sign-up'],
  ['/sign-up', '/welcome'],
  ['/welcome', null],
  ['/', null],
])('the parent of %s is %s', (path, parent) => {
  expect(parentLocationOf(routes, path)).toBe(parent);
});

test('going back returns through what was visited and then leaves', () => {
  expect(wayBack('/', '/records', '/records/timeline')).toEqual(['/records', '/']);
  expect(wayBack('/', '/connect', '/records', '/records')).toEqual(['/connect', '/']);
  expect(wayBack('/', '/records', '/')).toEqual([]);
});

test('going back never leads forward again', () => {
  expect(wayBack('/connect/abc')).toEqual(['/connect', '/']);
  expect(wayBack('/', '/records/timeline')).toEqual(['/records', '/']);
  expect(wayBack('/pro/patients/7/prescribe?label=Jo')).toEqual([
    '/pro/patients/7?label=Jo',
    '/pro/patients?label=Jo',
    '/pro?label=Jo',
    '/',
  ]);
});

test('nobody goes back across a sign-in', () => {
  expect(wayBack('/', '/records', '/sign-in')).toEqual([]);
  expect(wayBack('/', '/records', '/sign-in', '/sign-up')).toEqual(['/welcome']);
});

test('a dialog closes before its page, and leaves the history alone', () => {
  const history = ['/', '/records'];
  const place = { pages: ['/records', null], steps: [0, 0], history };
  expect(stepBack(routes, place)).toEqual({ pages: ['/records'], steps: [0], history });
  expect(countStepsBack(routes, place)).toBe(2);
});

test('a page of several steps goes back through them before it closes', () => {
  const history = ['/', '/records'];
  const covered: Place = { pages: ['/records', null], steps: [2, 0], history };
  const wizard = stepBack(routes, covered);
  expect(wizard).toEqual({ pages: ['/records'], steps: [2], history });
  expect(wizard && stepBack(routes, wizard)).toEqual({ pages: ['/records'], steps: [1], history });
  expect(countStepsBack(routes, covered)).toBe(4);
});

test('the history holds the last 40 locations', () => {
  let history: readonly string[] = [];
  for (let visit = 1; visit <= 45; visit += 1) history = recordNavigation(history, `/connect/${visit}`);
  expect(history).toHaveLength(40);
  expect(history[0]).toBe('/connect/6');
});

test('a location opens its parents below it, with their parameters and its query', () => {
  const matches = matchLocation(routes, '/pro/patients/a-b_1/prescribe?label=Jo');
  expect(matches.map(({ location }) => location)).toEqual([
    '/pro?label=Jo',
    '/pro/patients?label=Jo',
    '/pro/patients/a-b_1?label=Jo',
    '/pro/patients/a-b_1/prescribe?label=Jo',
  ]);
  expect(matches.at(-1)?.params).toEqual({ id: 'a-b_1' });
  expect(matchLocation(routes, '/family/add').at(-1)?.route.path).toBe('/family/add');
  expect(matchLocation(routes, '/nowhere')).toEqual([]);
  for (const id of ['%E0%A4%A', '..%2Fother', 'a.b', 'é']) {
    expect(matchLocation(routes, `/connect/${id}`)).toEqual([]);
  }
});

const doctors = ['/pro', '/pro/patients', '/pro/patients/a'];
test.each([
  // Her child's page, not the mother's own record.
  ['/records/timeline?patient=a&acting', ['/family', '/family/a']],
  ['/records/timeline?patient=a&label=Jo', ['/family', '/family/a']],
  ['/medications?patient=a&acting', ['/family', '/family/a']],
  [
    '/records/consultations/report/b?patient=a&acting',
    ['/family', '/family/a', '/records/consultations?patient=a&acting'],
  ],
  // The record is the doctor's own.
  ['/records/consultations?patient=a', doctors],
  ['/pro/access-rights?patient=a', doctors],
  ['/records/consultations/report/b?pro', ['/pro-reports']],
  ['/records/consultations', ['/records']],
  ['/personal-info', ['/profile']],
  ['/measurements/temperature?patient=a&acting', ['/family', '/family/a', '/smart-health?patient=a&acting']],
])('below %s lie the pages of the same person', (location, below) => {
  expect(matchLocation(routes, location).map((match) => match.location)).toEqual([...below, location]);
});
