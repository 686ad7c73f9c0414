import { expect, test } from 'vitest';
import { deviceLanguage } from './first_look';

test.each([
  [['ln-CD', 'en-US'], 'fr'],
  [['lua', 'en'], 'fr'],
  [['lu-CD', 'en-US'], 'fr'],
  [['swc-CD', 'en-US'], 'fr'],
  [['pt-AO', 'en-GB', 'fr'], 'fr'],
  [['en-GB', 'fr-CD'], 'en'],
  [['de', 'fr'], 'fr'],
  [['zh-CN'], 'en'],
])('a phone set to %j begins in %s', (languages, language) => {
  expect(deviceLanguage(languages)).toBe(language);
});
