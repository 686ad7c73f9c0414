import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { guardBack, isSending } from './back_guards';
import {
  goBack,
  goTo,
  keepOpen,
  pageStack,
  popOrGo,
  push,
  pushView,
  returnTo,
  startPageStack,
  withdraw,
} from './page_stack';
import { route } from './route';

const page = () => null;
const routes = [
  route('/', page),
  route('/records', page),
  route('/records/card', page, '/records'),
  route('/connect', page),
];
const open = () => pageStack.getState().pages.map(({ location }) => location);
const top = () => {
  const shown = pageStack.getState().pages.at(-1);
  if (!shown) throw new Error('Nothing is open');
  return shown;
};

beforeEach(() => {
  // The browser is waited for, which mustn't outlast the test on a slow machine.
  vi.useFakeTimers();
  const state = { state: null as unknown };
  vi.stubGlobal('window', { location: { hash: '' }, addEventListener() {} });
  vi.stubGlobal('history', {
    get state() {
      return state.state;
    },
    go() {},
    pushState: (next: unknown) => Object.assign(state, { state: next }),
    replaceState: (next: unknown) => Object.assign(state, { state: next }),
  });
  const redirect = (path: string) => (path === '/connect' ? '/' : null);
  startPageStack({ routes, redirect, unknownPage: page }, () => '/');
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('a pushed page hands back its result, and the one below has stayed open', async () => {
  const below = top();
  const result = push('/records/card');
  expect(open()).toEqual(['/', '/records/card']);
  top().close('scanned');
  expect(await result).toBe('scanned');
  expect(top()).toBe(below);
});

test('a notification leads back to the page that is open already', () => {
  returnTo('/records');
  const records = top();
  void push('/records/card');
  returnTo('/records');
  expect(top()).toBe(records);
  returnTo('/records');
  expect(open()).toEqual(['/', '/records']);
});

test('no notification ends a call that lies over the page it leads to', () => {
  void push('/records');
  void push('/connect/call');
  const call = top();
  const letGo = keepOpen(call);
  void push('/records/card');
  returnTo('/records');
  const over = ['/records/card', '/records'];
  expect(open()).toEqual(['/', '/records', '/connect/call', ...over]);
  letGo();
});

test('whatever lies over a page closes with it, without a result of its own', async () => {
  const chosen = push('/records');
  const form = top();
  const confirmed = pushView(null, 'dialog');
  const ended = vi.fn();
  top().onClose(ended);
  form.close('done');
  expect(await Promise.all([chosen, confirmed])).toEqual(['done', undefined]);
  expect(ended).toHaveBeenCalledOnce();
  form.close('again');
  expect(open()).toEqual(['/']);
});

test('what is set for a page that has closed meanwhile ends at once', () => {
  void push('/records');
  const closed = top();
  goBack();
  const ended = vi.fn();
  closed.onClose(ended);
  expect(ended).toHaveBeenCalledOnce();
});

test('a page that may not open leads where its visitor belongs, and answers nothing', async () => {
  void push('/records');
  expect(await push('/connect')).toBeUndefined();
  expect(open()).toEqual(['/']);
});

test('going to a location keeps the pages that it shares with the last one', () => {
  goTo('/records');
  const records = top();
  goTo('/records/card');
  expect(open()).toEqual(['/records', '/records/card']);
  expect(pageStack.getState().pages[0]).toBe(records);
});

test('nothing goes back while a page objects', () => {
  void push('/records');
  const stop = guardBack(() => true);
  expect(goBack()).toBe(true);
  expect(open()).toEqual(['/', '/records']);
  stop();
  goBack();
  expect(open()).toEqual(['/']);
});

test('nobody is asked whether to leave while something is being saved', () => {
  const ask = vi.fn(() => true);
  const stops = [guardBack(ask), guardBack(() => true, true)];
  goBack();
  expect(ask).not.toHaveBeenCalled();
  expect(isSending()).toBe(true);
  for (const stop of stops) stop();
  expect(isSending()).toBe(false);
});

test('a page that ends by itself leaves open what lies over it', () => {
  void push('/records');
  const ending = top();
  const ended = vi.fn();
  ending.onClose(ended);
  void push('/records/card');
  withdraw(ending, '/');
  expect(open()).toEqual(['/', '/records/card']);
  expect(ended).toHaveBeenCalledOnce();
  withdraw(top(), '/');
  withdraw(ending, '/');
  expect(open()).toEqual(['/']);
});

test('leaving a page with nothing below it leads to its fallback', () => {
  goTo('/records');
  popOrGo(top(), '/');
  expect(open()).toEqual(['/']);
});
