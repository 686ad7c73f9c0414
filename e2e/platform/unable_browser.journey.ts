import type { Page } from '@playwright/test';
import { expect, open, test } from '../tuvela';

const signIn = (page: Page) => page.getByRole('button', { name: 'Se connecter' });

test.describe('without JavaScript', () => {
  test.use({ javaScriptEnabled: false });
  test('the page says what it needs in both languages', async ({ page }) => {
    await page.goto('/');
    await expect(
      page.getByText('Tuvela a besoin de Chrome 106 ou plus récent, avec JavaScript.'),
    ).toBeInViewport();
    await expect(page.getByText('Tuvela needs Chrome 106 or newer, with JavaScript.')).toBeInViewport();
  });
});

test('a browser that can run the application hears nothing of what it needs', async ({ page }) => {
  await open(page, '/sign-in');
  await expect(signIn(page)).toBeVisible();
  await expect(page.getByText('Chrome 106').first()).toBeHidden();
});

const unable: [what: string, make: () => void, told: string][] = [
  [
    'that is too old',
    () => Reflect.deleteProperty(Element.prototype, 'checkVisibility'),
    'Tuvela a besoin de Chrome 106 ou plus récent',
  ],
  [
    'that may store nothing',
    () =>
      Object.defineProperty(window, 'localStorage', {
        get() {
          throw new DOMException('Access is denied for this document.', 'SecurityError');
        },
      }),
    'Autorisez les cookies et les données des sites',
  ],
];

for (const [what, make, told] of unable) {
  test(`a browser ${what} says what to do`, async ({ page }) => {
    await page.addInitScript(make);
    await open(page, '/sign-in');
    await expect(page.getByText(told)).toBeInViewport();
    await expect(signIn(page)).toBeHidden();
  });
}

test('an address without protection leads to the one that has it', async ({ page, sandbox }) => {
  await page.route('http://tuvela.test/**', async (route) => {
    const { pathname } = new URL(route.request().url());
    await route.fulfill({ response: await route.fetch({ url: sandbox.url + pathname }) });
  });
  await page.goto('http://tuvela.test/#/sign-in');
  await expect(page.getByRole('link')).toHaveAttribute('href', 'https://tuvela.test/#/sign-in');
  await expect(signIn(page)).toBeHidden();
});
