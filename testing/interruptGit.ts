import { chmodSync, mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { vi } from 'vitest';
import type { TestRepository } from './testRepository.ts';

/** Has something happen just before git does this; by default, git is killed. Returns what ends it. */
export function interruptGit({ home }: TestRepository, step: string, command = 'kill -9 $$'): () => void {
  const folder = join(home, 'programs');
  mkdirSync(folder);
  writeFileSync(
    join(folder, 'git'),
    `#!/bin/sh\nPATH="\${PATH#*:}"\ncase " $* " in *" ${step} "*) ${command} ;; esac\nexec git "$@"\n`,
  );
  chmodSync(join(folder, 'git'), 0o755);
  vi.stubEnv('PATH', `${folder}${delimiter}${process.env.PATH}`);
  return () => rmSync(folder, { recursive: true });
}
