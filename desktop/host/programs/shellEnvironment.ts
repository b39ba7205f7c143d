import { randomUUID } from 'node:crypto';
import { homedir } from 'node:os';
import { setTimeout as delay } from 'node:timers/promises';
import { endGroup } from './endGroup.ts';
import { startProgram } from './startProgram.ts';

/** What programs need of the person's shell: git's hooks and its remotes fail without it. */
export interface ShellEnvironment {
  readonly PATH?: string;
  readonly SSH_AUTH_SOCK?: string;
}

/** How long the first programs wait for the shell's answer. */
const PATIENCE_MS = 5000;

/** A shell that has not answered by then hangs, and is ended. */
const END_MS = 60_000;

let asked: Promise<ShellEnvironment> | undefined;

/**
 * The search path and the keys that a person has in their terminal, since a program started from a desktop is told of
 * neither. Empty when their shell does not say.
 */
export function shellEnvironment(): Promise<ShellEnvironment> {
  const { SHELL } = process.env;
  if (!SHELL || process.platform === 'win32') return Promise.resolve({});
  asked ??= askOnce(SHELL);
  return asked;
}

function askOnce(shell: string): Promise<ShellEnvironment> {
  const answer = askShell(shell).catch((error: Error) => {
    console.warn(`${shell} does not tell its search path: ${error.message}`);
    return {};
  });
  void answer.then(() => (asked = answer)); // one that comes late is for the next program
  return Promise.race([answer, delay(PATIENCE_MS, {}, { ref: false })]);
}

/** Starts the shell as a terminal would, and takes from all that it prints what stands between two marks. */
async function askShell(shell: string): Promise<ShellEnvironment> {
  const mark = randomUUID();
  // Any shell understands this, fish too.
  const command = `/bin/sh -c 'printf "<%s>" "$0" "$PATH" "$SSH_AUTH_SOCK" "$0"' ${mark}`;
  const answer = new RegExp(`<${mark}><(.*)><(.*)><${mark}>`, 's');

  const child = startProgram(shell, ['-ilc', command], { folder: homedir() });
  const late = setTimeout(() => {
    child.stdout.destroy(new Error(`no answer within ${END_MS / 1000} s`));
    if (child.exitCode === null && child.signalCode === null) void endGroup(child.pid!);
  }, END_MS);
  child.on('close', () => clearTimeout(late));
  child.on('error', (error) => child.stdout.destroy(error));
  child.stderr.resume();

  let printed = '';
  for await (const piece of child.stdout.setEncoding('utf8')) {
    printed += piece;
    const [, PATH, SSH_AUTH_SOCK] = answer.exec(printed) ?? [];
    if (PATH) return { PATH, ...(SSH_AUTH_SOCK && { SSH_AUTH_SOCK }) };
  }
  throw new Error('it ended without an answer');
}
