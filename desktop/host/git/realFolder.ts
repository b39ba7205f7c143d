import { realpathSync } from 'node:fs';

/** One name for a folder, however people call it. */
export function realFolder(folder: string): string {
  try {
    return realpathSync.native(folder); // also one spelling, where upper and lower case are the same
  } catch {
    return folder; // not there: whatever is done with it will say so
  }
}
