/** Runs within the page before everything else, also in browsers that can't run the application, and tells why. */
import { firstLanguage } from '../../core/state/first_look';
import { needsSecureAddress, needsStorage } from './needs';

function canStore(): boolean {
  try {
    return Boolean(localStorage && indexedDB);
  } catch {
    return false;
  }
}

const place = document.querySelector('#root');

function tell(texts: readonly [string, string]): void {
  const language = firstLanguage();
  document.documentElement.lang = language;
  const notice = document.createElement('aside');
  notice.textContent = texts[language === 'fr' ? 0 : 1];
  if (texts === needsSecureAddress) {
    const link = document.createElement('a');
    link.href = link.textContent = location.href.replace(/^http:/, 'https:');
    notice.append(' ', link);
  }
  place?.replaceWith(notice);
}

// The youngest of what nothing can make up for. Without it, what the page says at its end stays.
if ('checkVisibility' in Element.prototype) {
  if (!isSecureContext) tell(needsSecureAddress);
  else if (!canStore()) tell(needsStorage);
  document.documentElement.dataset.checked = '';
} else {
  place?.remove();
}
