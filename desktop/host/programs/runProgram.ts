import { endGroup } from './endGroup.ts';
import { shellEnvironment } from './shellEnvironment.ts';
import { startProgram, type StartOptions } from './startProgram.ts';

export interface RunOptions extends StartOptions {
  /** It is ended after this time, with all that it started. */
  readonly timeoutMs?: number;
  /** Its own words are also in its output when it fails, not only among its errors. */
  readonly failsWithOutput?: true;
}

/** How long a program that was asked to end may take to tidy up. */
const TIDY_UP_MS = 3000;

/** How long we listen on when a program has ended, but something that it left running holds its output open. */
const LAST_WORDS_MS = 1000;

/**
 * Runs a program as a person would in their terminal, but without a shell, and resolves to what it printed. Rejects with
 * its own words when it fails.
 */
export async function runProgram(program: string, args: readonly string[], options: RunOptions): Promise<string> {
  const { timeoutMs, failsWithOutput, env, ...start } = options;
  const child = startProgram(program, args, { ...start, env: { ...(await shellEnvironment()), ...env } });
  return new Promise((done, failed) => {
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
      const words = (failsWithOutput ? text([...output, ...errors]) : text(errors)).trim();
      failed(new Error(words || text(output).trim() || `${program} ${args[0]} ${reason}`));
    }

    child.stdout.on('data', (chunk: Buffer) => output.push(chunk));
    child.stderr.on('data', (chunk: Buffer) => errors.push(chunk));
    child.on('error', (error) => {
      timers.forEach(clearTimeout);
      failed(error);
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
