import { chmodSync, mkdirSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { vi } from 'vitest';
import type { TestRepository } from './testRepository.ts';

/**
 * Plays the services that keep repositories, for all programs that the test starts from then on: every host is this machine,
 * and every owner's repositories lie in one folder. GitHub's pull requests are folders in the home folder of who opens them.
 */
export function playCodeHosts({ home }: TestRepository): void {
  const bin = join(home, 'bin');
  mkdirSync(bin);
  script(join(bin, 'gh'), `exec sh "${fileURLToPath(new URL('gh.sh', import.meta.url))}" "$@"`);
  vi.stubEnv('PATH', `${bin}:${process.env.PATH}`);
  script(join(bin, 'ssh'), `for command; do :; done; cd "${home}/remotes" && eval "exec $command"`);
  vi.stubEnv('GIT_SSH_COMMAND', join(bin, 'ssh'));
  symlinkSync('.', join(home, 'remotes/tallow'));
}

function script(file: string, text: string): void {
  writeFileSync(file, `#!/bin/sh\n${text}\n`);
  chmodSync(file, 0o755);
}

export function hostAt(host: string, { name, git }: TestRepository): void {
  git('remote', 'set-url', 'origin', `git@${host}:tallow/${name}.git`);
}
