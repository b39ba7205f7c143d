import { spawn } from 'node:child_process';
import { delimiter } from 'node:path';

export interface RunOptions {
  /** Where it runs. */
  readonly folder: string;
  readonly env?: Readonly<Record<string, string>>;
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

/**
 * Runs a program without a shell, a terminal or input, and resolves to what it printed. Rejects with its own words when
 * it fails.
 */
export function runProgram(program: string, args: readonly string[], options: RunOptions): Promise<string> {
  const { folder, env, timeoutMs } = options;
  return new Promise((done, failed) => {
    const child = spawn(program, args, {
      cwd: folder,
      env: { ...process.env, PATH: searchPath(), ...env },
      stdio: ['ignore', 'pipe', 'pipe'],
      windowsHide: true,
      detached: process.platform !== 'win32', // without a terminal to ask on, and with a group that can be ended as a whole
    });
    const output: Buffer[] = [];
    const errors: Buffer[] = [];
    let isLate = false;
    const timer = timeoutMs && setTimeout(() => ((isLate = true), endGroup(child.pid)), timeoutMs);
    child.stdout.on('data', (chunk: Buffer) => output.push(chunk));
    child.stderr.on('data', (chunk: Buffer) => errors.push(chunk));
    child.on('error', (error) => {
      clearTimeout(timer || undefined);
      failed(error);
    });
    child.on('close', (code) => {
      clearTimeout(timer || undefined);
      if (code === 0) return done(text(output));
      const seconds = Math.round((timeoutMs ?? 0) / 1000);
      if (isLate) return failed(new Error(`${program} ${args[0]} did not answer within ${seconds} s`));
      failed(new Error(text(errors).trim() || text(output).trim() || `${program} ended with code ${code}`));
    });
  });
}

function text(chunks: readonly Buffer[]): string {
  return Buffer.concat(chunks).toString('utf8');
}

function endGroup(pid: number | undefined): void {
  if (!pid) return;
  try {
    process.kill(process.platform === 'win32' ? pid : -pid, 'SIGTERM');
  } catch {
    // It has just ended by itself.
  }
}
