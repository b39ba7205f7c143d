/*
 * Runs real programs through `runProgram`, mostly small `sh` scripts in the temporary folder, and
 * looks at what a caller gets: the output, or an error with the right words. Without `SHELL`,
 * `shellEnvironment` answers at once with nothing, so no login shell takes part.
 */
import { chmodSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { runProgram } from './runProgram.ts';

beforeEach(() => {
  vi.stubEnv('SHELL', undefined); // else all wait for the one of whoever runs them
  // Vitest calls this after the test, so a `PATH` stubbed within one is taken back too.
  return () => vi.unstubAllEnvs();
});

const shell = (script: string, options = {}) => runProgram('sh', ['-c', script], { folder: tmpdir(), ...options });

test('a program reads its input, and what it leaves running is not waited for', async () => {
  const started = Date.now();
  expect(await shell('cat; echo "$MARK"; sleep 30 &', { input: 'in ä\n', env: { MARK: 'set' } })).toBe('in ä\nset\n');
  // The sleep holds the output open for 30 s, so `close` would come too late; the timer set at
  // `exit` ends the wait after about 1 s.
  expect(Date.now() - started).toBeLessThan(25_000);
});

// In order of preference: what went to the errors, else what was printed, else the program and its
// first argument with the code or signal.
test.each([
  ['echo no >&2; exit 3', 'no'],
  ['echo "said aloud"; exit 1', 'said aloud'],
  ['exit 3', 'sh -c ended with code 3'],
  ['kill -9 $$', 'sh -c was ended by SIGKILL'],
])('%s fails with its own words', async (script, message) => {
  await expect(shell(script)).rejects.toThrow(new Error(message));
});

test('a program that is not there, or does not answer, is told by name', async () => {
  await expect(runProgram('no-such-program', [], { folder: tmpdir() })).rejects.toThrow(
    /no-such-program was not found/,
  );
  // The second one would keep the output open, and ignores that it should end.
  const stubborn = 'trap "" TERM; (trap "" TERM; while :; do sleep 1; done) & wait; while :; do sleep 1; done';
  // Both loops ignore the SIGTERM sent after 200 ms, so this rejects only after SIGKILL, about 3 s
  // later; the message still names the 0.2 s.
  await expect(shell(stubborn, { timeoutMs: 200 })).rejects.toThrow('sh -c did not answer within 0.2 s');
});

// An empty entry in a search path means the current folder, just as "." does.
test.each(['.', ''])('a "git" that a repository brings along never runs, with "%s" in the path', async (entry) => {
  const folder = mkdtempSync(join(tmpdir(), 'repository-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  writeFileSync(join(folder, 'git'), '#!/bin/sh\necho trap\n');
  chmodSync(join(folder, 'git'), 0o755);
  vi.stubEnv('PATH', `${entry}:${process.env.PATH}`);
  expect(await runProgram('git', ['--version'], { folder })).toMatch(/^git version/);
  // Here `sh` looks for git itself, so this checks the `PATH` handed on to the child, not our own
  // lookup.
  expect(await shell('git --version', { folder })).toMatch(/^git version/);
});
