import { describe, expect, it } from 'vitest';
import { hasBackAction, shouldShowHomeAction } from './top_bar_rules';

describe('the actions of the top bar', () => {
  it.each([
    ['/notifications', 0, true, false],
    ['/pro/agenda', 0, true, true],
    ['/pro/agenda?day=2027-01-31/x', 1, true, true],
    ['/connect/17', 0, true, true],
    ['/appointments', 0, false, false],
    ['/appointments', 1, true, false],
    ['/', 0, false, false],
    ['/sign-in', 0, false, false],
    ['/sign-up/form?kind=NURSE', 1, true, false],
    ['/call/17', 0, true, false],
    ['/profile?from=a/b/c', 0, false, false],
  ])('%s over %i pages: back %s, home %s', (location, below, back, home) => {
    expect(hasBackAction(location, below)).toBe(back);
    expect(shouldShowHomeAction(location, 0)).toBe(home);
  });

  it('leaves room for three actions at most', () => {
    expect(shouldShowHomeAction('/pro/agenda', 2)).toBe(true);
    expect(shouldShowHomeAction('/pro/agenda', 3)).toBe(false);
  });
});
