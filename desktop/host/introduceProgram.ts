import { resolve } from 'node:path';
import type { App } from './platform.ts';

const NAME = 'Tallowmere';

/** How the program was started: the part of Node's `process` that counts. */
export type Start = Readonly<
  Pick<NodeJS.Process, 'platform' | 'argv' | 'execPath' | 'env'> & Partial<Pick<NodeJS.Process, 'prependListener'>>
>;

/** Tells the system under which name the program runs. */
export function nameProgram(app: App, { platform }: Start): void {
  if (platform === 'darwin') app.setName(NAME);
  if (platform === 'win32') app.setAppUserModelId(NAME);
}

/** Asks the system to bring links like tallowmere://task/42 to this program. */
export function claimLinks(app: App, { argv, execPath }: Start): void {
  if (app.isPackaged) app.setAsDefaultProtocolClient('tallowmere');
  // Run from source, the program is Electron's own, which must be told what to run.
  else if (argv[1]) app.setAsDefaultProtocolClient('tallowmere', execPath, [resolve(argv[1])]);
}
