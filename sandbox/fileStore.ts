import { randomInt } from 'node:crypto';
import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';

type Content = Uint8Array<ArrayBuffer>;

/** What people have stored, by its path below "/files/". */
export interface FileStore {
  /** Keeps a file and gives its path, which ends with the name for those who read it. */
  keep(name: string, content: Content): Promise<string>;
  read(path: string): Promise<Content | undefined>;
}

/** The demo company's pictures and documents. */
const DEMO_FILES = 'sandbox/files';

/** Keeps uploaded files in a folder; without one they end with the server. */
export function openFileStore(folder: string | undefined): FileStore {
  const inMemory = new Map<string, Content>();
  return {
    async keep(name, content) {
      // Whoever has the address may read the file, so the number must not be guessed.
      const id = String(randomInt(2 ** 47, 2 ** 48 - 1));
      if (folder) {
        await mkdir(folder, { recursive: true });
        await writeFile(join(folder, id), content, { flag: 'wx', mode: 0o600 });
      } else inMemory.set(id, content);
      return `tallowmere-chat-${id}-${name.replace(/[^\p{L}\p{N}._-]+/gu, '-')}`;
    },
    async read(path) {
      // The number alone says which file it is: a name from outside never becomes a path.
      const id = /^tallowmere-chat-(\d+)-/.exec(path)?.[1];
      if (id && !folder) return inMemory.get(id);
      const file = id ? join(folder!, id) : join(DEMO_FILES, join('/', path)); // what leads up ends at the folder
      return readFile(file).catch(() => undefined);
    },
  };
}
