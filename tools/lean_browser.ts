import type { LaunchOptions } from '@playwright/test';
import { findBrowser } from './installed.mjs';

/**
 * For each page the browser prepares the suggestions below its address bar, which nobody here sees and which cost as
 * much as the application's first page. A list replaces the test runner's own, so that what matters of that one
 * stands here too.
 */
const unusedFeatures = [
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  'WebUIOmniboxFullPopup',
  'WebUIOmniboxSimplification',
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView',
  'ThirdPartyStoragePartitioning',
];

/** How journeys start this machine's browser: without what nobody looks at. */
export const leanBrowser = (...args: string[]): LaunchOptions => ({
  executablePath: findBrowser() ?? undefined,
  args: [...args, `--disable-features=${unusedFeatures}`],
});
