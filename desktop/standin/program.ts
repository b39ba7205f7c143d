import { existsSync, readFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join, resolve } from 'node:path';

interface Description {
  readonly name: string;
  readonly productName?: string;
  readonly version: string;
}

/** The folder of the program that runs: the nearest with a package.json. */
export const programFolder = findFolder(dirname(resolve(process.argv[1] ?? '.')));

const description = JSON.parse(readFileSync(join(programFolder, 'package.json'), 'utf8')) as Description;
export const { name, productName = name, version } = description;

/** Where the program keeps its settings. */
export const userData = join(process.env.XDG_CONFIG_HOME ?? join(homedir(), '.config'), productName);

function findFolder(folder: string): string {
  return existsSync(join(folder, 'package.json')) || folder === dirname(folder) ? folder : findFolder(dirname(folder));
}
