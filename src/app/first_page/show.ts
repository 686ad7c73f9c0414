/**
 * Runs within the page and starts the application. Whoever isn't signed in can read and type long before that is
 * there; what she types and presses meanwhile goes over to the application's own page when that opens.
 */
import { readStoredSession } from '../../core/backend/stored_session';
import { noConnection, updateUnderWay } from '../../core/errors/first_words';
import { doesHostLackFiles } from '../../core/platform/missing_files';
import { firstLanguage, firstTheme } from '../../core/state/first_look';
import { keepTypedAddress, readTypedAddress } from '../../features/access/typed_address';

const pressable = 'a, button';

const start = () =>
  import(/* @vite-ignore */ document.querySelector<HTMLLinkElement>('#application')?.href ?? '');

/** Asks for the application once more; where it still can't be had, says why beside what was pressed. */
async function startAgain(pressed: Element): Promise<void> {
  try {
    await start();
  } catch {
    const isUpdating = await doesHostLackFiles().catch(() => null);
    // An older browser doesn't fetch the same file twice.
    if (isUpdating === false) return location.reload();
    const note = document.querySelector('#first-page [role=alert]') ?? document.createElement('p');
    note.role = 'alert';
    note.textContent = (isUpdating ? updateUnderWay : noConnection)[firstLanguage() === 'fr' ? 0 : 1];
    pressed.before(note);
    pressed.removeAttribute('aria-busy');
  }
}

function show(first: HTMLElement, root: Element): void {
  let pressed: Element | null = null;
  let isLost = false;
  let focused: EventTarget | null = null;

  first.id = 'first-page';
  for (const each of first.querySelectorAll<HTMLElement>('[data-style]'))
    each.style.cssText = each.dataset.style ?? '';
  const address = first.querySelector<HTMLInputElement>('[type=email]');
  if (address) address.value = readTypedAddress() ?? '';
  first.addEventListener('input', keepTypedAddress);
  first.addEventListener('click', (event) => {
    pressed?.removeAttribute('aria-busy');
    pressed = (event.target as Element).closest(pressable);
    if (!pressed) return;
    event.preventDefault();
    pressed.setAttribute('aria-busy', 'true');
    if (isLost) void startAgain(pressed);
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

  const startAfterIt = () =>
    start().catch(() => {
      isLost = true;
      pressed?.removeAttribute('aria-busy');
    });
  // A weak phone is busy with the application for a while, and shows nothing meanwhile.
  if (document.hidden) void startAfterIt();
  else requestAnimationFrame(() => setTimeout(startAfterIt));
}

function drawFirstPage(): HTMLElement | null | undefined {
  if (location.search || readStoredSession()) return null;
  const path = location.hash.replace(/^#?\/?$/, '#/welcome').slice(1);
  const language = firstLanguage();
  const drawn = [...document.querySelectorAll('template')].find(
    (each) => each.dataset.page === path && each.lang === language,
  );
  if (!drawn) return null;
  document.documentElement.lang = language;
  document.documentElement.dataset.theme = firstTheme();
  return drawn.content.querySelector('div');
}

const root = document.querySelector('#root');
// Where the application can't run, its place is taken by what says why.
const first = root && drawFirstPage();
if (first) show(first, root);
else if (root) void start();
