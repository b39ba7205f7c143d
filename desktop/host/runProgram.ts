import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter } from 'node:path';
import { endGroup } from './endGroup.ts';

export interface RunOptions {
  /** Where it runs. */
  readonly folder: string;
  /** Added to our own environment; undefined takes away. */
  readonly env?: Readonly<Record<string, string | undefined>>;
  /** What it reads; without it there is nothing to read. */
  readonly input?: string;
  /** It is ended after this time, with all that it started. */
  readonly timeoutMs?: number;
}

/** Programs that people install themselves. A program started from a desktop is not told of these folders. */
const USUAL_PLACES = ['/usr/local/bin', '/opt/homebrew/bin'];

/** The search path of the programs that we run. */
export function searchPath(): string {
  const places = (process.env.PATH || '/usr/bin:/bin').split(delimiter);
  if (process.platform === 'win32') return places.join(delimiter);
  return [...places, ...USUAL_PLACES.filter((place) => !places.includes(place))].join(delimiter);
}

/** How long a program that was asked to end may take to tidy up. */
const TIDY_UP_MS = 3000;

/** How long we listen on when a program has ended, but something that it left running holds its output open. */
const LAST_WORDS_MS = 1000;

/**
 * Runs a program without a shell or a terminal, and resolves to what it printed. Rejects with its own words when it
 * fails.
 */
export function runProgram(program: string, args: readonly string[], options: RunOptions): Promise<string> {
  const { folder, env, input, timeoutMs } = options;
  return new Promise((done, failed) => {
    const child = spawn(program, args, {
      cwd: folder,
      env: { ...process.env, PATH: searchPath(), ...env },
      stdio: 'pipe',
      windowsHide: true,
      detached: process.platform !== 'win32', // without a terminal to ask on, and with a group that can be ended as a whole
    });
    const output: Buffer[] = [];
    const errors: Buffer[] = [];
    const timers: NodeJS.Timeout[] = [];
    let isLate = false;

    function end(code: number | null, signal: NodeJS.Signals | null): void {
      timers.forEach(clearTimeout);
      // What it left running may go on printing, to nobody.
      child.stdout.removeAllListeners('data').resume();
      child.stderr.removeAllListeners('data').resume();
      if (code === 0) return done(text(output));
      if (isLate) return failed(new Error(`${program} ${args[0]} did not answer within ${timeoutMs! / 1000} s`));
      const reason = signal ? `was ended by ${signal}` : `ended with code ${code}`;
      failed(new Error(text(errors).trim() || text(output).trim() || `${program} ${args[0]} ${reason}`));
    }

    child.stdout.on('data', (chunk: Buffer) => output.push(chunk));
    child.stderr.on('data', (chunk: Buffer) => errors.push(chunk));
    child.stdin.on('error', () => undefined); // it ended before it had read all; its code tells whether that is right
    child.stdin.end(input);
    child.on('error', (error: NodeJS.ErrnoException) => {
      timers.forEach(clearTimeout);
      const isMissing = error.code === 'ENOENT' && existsSync(folder);
      failed(isMissing ? new Error(`The program ${program} was not found on this computer`) : error);
    });
    child.on('close', end);
    child.on('exit', (code, signal) => {
      // One more turn, since a busy program comes to its timers before it reads what has arrived.
      timers.push(setTimeout(() => setImmediate(end, code, signal), LAST_WORDS_MS));
    });
    if (timeoutMs) {
      timers.push(
        setTimeout(() => {
          isLate = true;
          void endGroup(child.pid!, TIDY_UP_MS);
        }, timeoutMs),
      );
    }
  });
}

function text(chunks: readonly Buffer[]): string {
  return Buffer.concat(chunks).toString('utf8');
}
