import { randomUUID } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Bucket } from '../../../contract/bucket';
import type { Tables } from '../../tables';
import type { StoredFile } from '../tables';

/** Uploaded files: their rows in the tables, their bytes in a folder or, without one, in memory. */
export class FileStore {
  private readonly inMemory = new Map<string, Uint8Array>();

  constructor(
    private readonly tables: Tables,
    private readonly folder?: string,
  ) {}

  find(bucket: Bucket, path: string): Readonly<StoredFile> | undefined {
    return this.tables.storedFiles.find((file) => file.bucket === bucket && file.path === path);
  }

  add(file: Omit<StoredFile, 'id' | 'size'>, bytes: Uint8Array): Readonly<StoredFile> {
    const id = randomUUID();
    if (this.folder) {
      mkdirSync(this.folder, { recursive: true });
      writeFileSync(join(this.folder, id), bytes, { mode: 0o600 });
    } else {
      this.inMemory.set(id, bytes);
    }
    return this.tables.storedFiles.insert({ ...file, id, size: bytes.length });
  }

  bytesOf({ id }: Readonly<StoredFile>): Uint8Array | undefined {
    if (!this.folder) return this.inMemory.get(id);
    const path = join(this.folder, id);
    return existsSync(path) ? readFileSync(path) : undefined;
  }
}
