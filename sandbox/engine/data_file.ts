import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Tables } from '../tables';

const savingDelay = 200;

interface Saved {
  shape: string;
  rows: Record<string, unknown[]>;
}

/** Changes with every change to the declarations of the tables. */
const shape = hashOfDeclarations();

function hashOfDeclarations(): string {
  const folder = fileURLToPath(new URL('..', import.meta.url));
  const hash = createHash('sha256');
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  for (const name of files.filter((file) => file.endsWith('tables.ts')).sort()) {
    hash.update(name).update(readFileSync(join(folder, name)));
  }
  return hash.digest('hex');
}

function readSaved(path: string): Saved['rows'] | null {
  if (!existsSync(path)) return null;
  try {
    const saved: Saved = JSON.parse(readFileSync(path, 'utf8'));
    if (saved.shape === shape) return saved.rows;
    console.log(`The tables have changed since ${path} was written: starting with new data.`);
  } catch {
    console.log(`${path} can't be read: starting with new data.`);
  }
  return null;
}

export interface OpenTables {
  tables: Tables;
  isNew: boolean;
  /** Writes what has changed and stops watching. */
  close(): void;
}

/** The tables as the file holds them, and saved there after every change; without a file they live in memory. */
export function openTables(tables: Tables, path?: string, fresh = false): OpenTables {
  if (!path) return { tables, isNew: true, close() {} };

  const rows = fresh ? null : readSaved(path);
  for (const [name, table] of Object.entries(tables)) table.restore(rows?.[name] ?? []);
  if (!rows) rmSync(filesFolder(path), { recursive: true, force: true });

  let pending: NodeJS.Timeout | undefined;
  const save = () => {
    pending = undefined;
    const contents = Object.entries(tables).map(([name, table]) => [name, table.all()]);
    mkdirSync(dirname(path), { recursive: true });
    writeFileSync(`${path}.new`, JSON.stringify({ shape, rows: Object.fromEntries(contents) }), {
      mode: 0o600,
    });
    renameSync(`${path}.new`, path);
  };
  const saveSoon = () => {
    pending ??= setTimeout(() => {
      try {
        save();
      } catch (failure) {
        // What is too much for one file stays in memory.
        console.error(failure);
      }
    }, savingDelay);
  };
  for (const table of Object.values(tables)) table.onChange = saveSoon;

  return {
    tables,
    isNew: !rows,
    close() {
      clearTimeout(pending);
      if (pending) save();
      for (const table of Object.values(tables)) table.onChange = () => {};
    },
  };
}

/** Where uploaded files lie, beside the data file. */
export const filesFolder = (dataFile: string): string => `${dataFile}.files`;
