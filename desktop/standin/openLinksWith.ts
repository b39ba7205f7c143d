import { mkdirSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { join, resolve } from 'node:path';
import { name, productName } from './program.ts';
import { run } from './run.ts';

/** Tells the desktop that the links of a scheme open with a command. */
export function openLinksWith(scheme: string, command: readonly string[]): void {
  const folder = join(process.env.XDG_DATA_HOME ?? join(homedir(), '.local/share'), 'applications');
  const file = `${name}-dev.desktop`;
  const entry = {
    Type: 'Application',
    Name: productName,
    Exec: `${command.map(toWord).join(' ')} %u`,
    NoDisplay: 'true',
    MimeType: `x-scheme-handler/${scheme};`,
  };
  const lines = Object.entries(entry).map(([key, value]) => `${key}=${value}\n`);
  mkdirSync(folder, { recursive: true });
  writeFileSync(join(folder, file), `[Desktop Entry]\n${lines.join('')}`);
  run('xdg-mime', 'default', file, `x-scheme-handler/${scheme}`).catch((error: Error) => console.warn(error.message));
}

/** Quoted only where it must be: some desktops cannot read a quoted program. */
function toWord(argument: string): string {
  const word = argument.startsWith('.') ? resolve(argument) : argument;
  return /^[\w./+@:=-]+$/.test(word) ? word : `"${word.replace(/["`$\\]/g, '\\$&')}"`;
}
