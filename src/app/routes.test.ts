import { expect, test } from 'vitest';
import { paths } from '../core/navigation/paths';
import { shellRoutes } from './entrance/routes';
import { routes } from './routes';

test('every path leads to one page', () => {
  expect([...shellRoutes, ...routes].map(({ path }) => path).sort()).toEqual([...paths]);
});
