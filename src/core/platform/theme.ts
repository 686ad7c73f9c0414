import { create } from 'zustand';
import { firstTheme, type ThemeMode, themeKey } from '../state/first_look';
import { writePreference } from '../state/preferences';
import { whenIdle } from './app_lifecycle';

export const themeModeProvider = create<{ mode: ThemeMode }>(() => ({
  mode: firstTheme(),
}));

export const ThemeModeController = {
  setDark(dark: boolean): void {
    const mode = dark ? 'dark' : 'light';
    themeModeProvider.setState({ mode });
    writePreference(themeKey, mode);
  },
};

/** Keeps the page and the browser's own bars in the colours of the theme. */
export function followThemeMode(): void {
  const colourBars = () => {
    const surface = getComputedStyle(document.documentElement).getPropertyValue('--surface').trim();
    document.querySelector('meta[name="theme-color"]')?.setAttribute('content', surface);
  };
  const apply = ({ mode }: { mode: ThemeMode }) => {
    document.documentElement.dataset.theme = mode;
    // Reading a colour makes the browser work out all styles, which the first page shouldn't wait for.
    whenIdle(colourBars);
  };
  apply(themeModeProvider.getState());
  themeModeProvider.subscribe((theme) => {
    if (!document.startViewTransition || matchMedia('(prefers-reduced-motion: reduce)').matches) apply(theme);
    // A page that is hidden, or changed again, takes the colours at once.
    else document.startViewTransition(() => apply(theme)).ready.catch(() => {});
  });
}
