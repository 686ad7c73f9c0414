/**
 * Runs within the page, long before the application is there: whoever starts without being signed in can read and
 * type at once. What she types and presses meanwhile goes over to the application's own page when that opens.
 */
import { readStoredSession } from '../../core/backend/stored_session';
import { firstLanguage, firstTheme } from '../../core/state/first_look';

const pressable = 'a, button';

function show(first: HTMLElement, root: Element): void {
  let pressed: Element | null = null;
  let isLost = false;
  let focused: EventTarget | null = null;

  first.id = 'first-page';
  for (const each of first.querySelectorAll<HTMLElement>('[data-style]'))
    each.style.cssText = each.dataset.style ?? '';
  first.addEventListener('click', (event) => {
    pressed?.removeAttribute('aria-busy');
    pressed = (event.target as Element).closest(pressable);
    if (!pressed) return;
    event.preventDefault();
    pressed.setAttribute('aria-busy', 'true');
    if (isLost) location.reload();
  });
  document.querySelector('script[type=module]')?.addEventListener('error', () => {
    isLost = true;
    pressed?.removeAttribute('aria-busy');
  });
  // A page that opens takes the focus to its heading.
  first.addEventListener('focusout', ({ target, relatedTarget }) => {
    if (root.contains(relatedTarget as Node | null)) focused = target;
  });

  const opening = new MutationObserver(() => {
    opening.disconnect();
    for (const field of first.querySelectorAll('input')) {
      const own = root.querySelector<HTMLInputElement>(`input[name=${field.name}]`);
      if (!own) continue;
      own.value = field.value;
      if (field === focused) own.focus();
    }
    const index = pressed ? [...first.querySelectorAll(pressable)].indexOf(pressed) : -1;
    first.remove();
    root.querySelectorAll<HTMLElement>(pressable)[index]?.click();
  });
  opening.observe(root, { childList: true });
  document.body.prepend(first);
}

const root = document.querySelector('#root');
if (root && !location.search && !readStoredSession()) {
  const path = location.hash.replace(/^#?\/?$/, '#/welcome').slice(1);
  const language = firstLanguage();
  const drawn = [...document.querySelectorAll('template')].find(
    (each) => each.dataset.page === path && each.lang === language,
  );
  const first = drawn?.content.querySelector('div');
  if (first) {
    document.documentElement.lang = language;
    document.documentElement.dataset.theme = firstTheme();
    show(first, root);
  }
}
