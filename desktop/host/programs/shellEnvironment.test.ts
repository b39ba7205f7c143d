/*
 * Puts a script in the place of the person's shell and looks at the `PATH` and `SSH_AUTH_SOCK`
 * that programs started by `runProgram` end up with. The shell's answer is kept in a module
 * variable, so a fresh `runProgram` is imported for each test, and a test has to write its script
 * before it first runs a program.
 */
import { chmodSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import type { runProgram as Run } from './runProgram.ts';

let folder: string;
let runProgram: typeof Run;
beforeEach(async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  folder = mkdtempSync(join(tmpdir(), 'shell-'));
  vi.stubEnv('SHELL', join(folder, 'shell'));
  // Fixed, since our own search path is part of what the tests expect to the letter.
  vi.stubEnv('PATH', '/usr/bin:/bin');
  vi.stubEnv('SSH_AUTH_SOCK', '/desktop/keys');
  vi.resetModules(); // the shell is asked once
  ({ runProgram } = await import('./runProgram.ts'));
  return () => {
    vi.unstubAllEnvs();
    rmSync(folder, { recursive: true });
  };
});

function shell(script: string): void {
  writeFileSync(join(folder, 'shell'), `#!/bin/sh\n${script}\n`);
  chmodSync(join(folder, 'shell'), 0o755);
}

const environment = () => runProgram('sh', ['-c', 'echo "$PATH $SSH_AUTH_SOCK"'], { folder });

test('programs have the search path and the keys of the shell, whatever else it prints', async () => {
  // `$1` is the flags and `$2` the command that prints the marked answer. The shell then sleeps
  // on, so the answer has to be taken while it still runs.
  shell(`
    echo "Welcome, <Ada>!"; echo x >> "${folder}/starts"
    [ "$1" = -ilc ] && PATH="/ada/my tools:.:/usr/bin" SSH_AUTH_SOCK=/ada/keys /bin/sh -c "$2"
    echo Goodbye; exec sleep 60`);
  // The "." is dropped and the second `/usr/bin`, from our own path, is left out; `/bin` and the
  // usual places follow.
  const expected = '/ada/my tools:/usr/bin:/bin:/usr/local/bin:/opt/homebrew/bin /ada/keys\n';
  expect(await Promise.all([environment(), environment()])).toEqual([expected, expected]);
  // One "x" for three programs: two at the same time and this one share a single start of the
  // shell.
  expect(await runProgram('cat', [`${folder}/starts`], { folder })).toBe('x\n');
});

const OUR_OWN = '/usr/bin:/bin:/usr/local/bin:/opt/homebrew/bin /desktop/keys\n';

test('a slow shell is waited for once, and its late answer is for the next program', async () => {
  shell(`while [ ! -e "${folder}/go" ]; do sleep 0.1; done; PATH=/ada:/usr/bin /bin/sh -c "$2"`);
  // This one waits the full 5 s and goes on without an answer; the next gets the same settled
  // promise and does not wait again.
  expect(await environment()).toBe(OUR_OWN);
  expect(await environment()).toBe(OUR_OWN);
  writeFileSync(join(folder, 'go'), '');
  // The script looks for the file every 0.1 s, so its answer comes a little later and is asked for
  // repeatedly.
  await vi.waitFor(async () => expect(await environment()).toMatch(/^\/ada:/), 30_000);
});

// The first ends its output without the marks, the second cannot be started; both become an empty
// answer.
test.each([
  ['fails', 'exit 1'],
  ['is not there', undefined],
])('a shell that %s changes nothing', async (_how, script) => {
  if (script) shell(script);
  expect(await environment()).toBe(OUR_OWN);
});
