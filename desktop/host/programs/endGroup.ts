import { once } from 'node:events';
import { tmpdir } from 'node:os';
import { startProgram } from './startProgram.ts';

const LOOK_AGAIN_MS = 50;

/**
 * Ends all that belongs to the group of a process: asks it to, and forces it when it takes longer than `patienceMs`.
 * Resolves when nothing of it runs any more.
 */
export async function endGroup(pid: number, patienceMs = 5000): Promise<void> {
  if (process.platform === 'win32') {
    try {
      await once(startProgram('taskkill', ['/pid', String(pid), '/t', '/f'], { folder: tmpdir() }), 'exit');
    } catch (error) {
      console.error(`Process ${pid} could not be ended:`, error);
    }
    return;
  }
  signal(pid, 'SIGTERM');
  for (let waited = 0; signal(pid, 0); waited += LOOK_AGAIN_MS) {
    if (waited >= patienceMs) return void signal(pid, 'SIGKILL');
    await new Promise((done) => setTimeout(done, LOOK_AGAIN_MS));
  }
}

/** Whether there was anybody to get it. */
function signal(pid: number, name: NodeJS.Signals | 0): boolean {
  try {
    return process.kill(-pid, name);
  } catch {
    return false;
  }
}
