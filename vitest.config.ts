import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { defineConfig, type TestProjectInlineConfiguration } from 'vitest/config';

const files = ['contract', 'sandbox', 'src', 'tools'].flatMap((folder) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.test\.tsx?$/.test(name))
    .map((name) => join(folder, name)),
);
const replacesModules = (file: string) => readFileSync(file, 'utf8').includes('vi.mock(');

const project = (name: string, include: string[], isolate: boolean): TestProjectInlineConfiguration => ({
  extends: 'vite.config.ts',
  mode: 'sandbox',
  test: {
    name,
    include,
    isolate,
    testTimeout: 30_000,
    hookTimeout: 30_000,
    setupFiles: 'tools/unit_setup.ts',
  },
});

/**
 * Loading takes far longer than testing, so that the files of tests share what one of them has loaded. Whoever puts
 * something of her own in the place of a module has it to herself, or the next one would meet it there.
 */
export default defineConfig({
  test: {
    projects: [
      project(
        'shared',
        files.filter((file) => !replacesModules(file)),
        false,
      ),
      project('alone', files.filter(replacesModules), true),
    ],
  },
});
