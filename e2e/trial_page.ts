import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import react from '@vitejs/plugin-react';
import { build, type Plugin } from 'vite';
import { icons } from '../tools/icons';
import { oldestBrowser } from '../tools/older_browsers';
import { pagePolicy } from '../tools/page_policy';

/** A fixture: the built folder of a small page on which a tool is tried by itself. */
export const trialPage = (root: string, ...plugins: Plugin[]): [Fixture, { scope: 'worker' }] => [
  // biome-ignore lint/correctness/noEmptyPattern: the form that the test runner asks for
  async ({}, use) => {
    const outDir = await mkdtemp(join(tmpdir(), 'trial-'));
    await build({
      configFile: false,
      root,
      logLevel: 'error',
      plugins: [...plugins, react(), icons(), pagePolicy],
      build: { target: oldestBrowser, outDir, emptyOutDir: true },
    });
    await use(outDir);
    await rm(outDir, { recursive: true });
  },
  { scope: 'worker' },
];

type Fixture = (others: object, use: (folder: string) => Promise<void>) => Promise<void>;
