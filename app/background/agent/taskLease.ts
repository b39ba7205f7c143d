/*
 * Claims a task for this machine, then repeats a heartbeat every 30 seconds until the lease is
 * released. The timer starts only after the claim has succeeded, so a failed claim leaves nothing
 * running. The three steps send the same machine id and differ only in the last part of the path.
 */
import { apiPath } from '#core/lib/apiPath.ts';
import type { AskWorkspace } from './askWorkspace.ts';
import { failureText } from './failureText.ts';
import { isFields } from './parseFields.ts';

export interface TaskLease {
  /** Lets other machines have the task, once, however often it is called. Never fails. */
  release(): Promise<void>;
}

const HEARTBEAT_MS = 30_000;

type Send = (step: 'claim' | 'heartbeat' | 'release') => ReturnType<AskWorkspace>;

/** Keeps other machines from having the task worked on until the lease is released. Fails when one of them does already. */
export async function claimTaskLease(ask: AskWorkspace, taskId: string, machineId: string): Promise<TaskLease> {
  const send: Send = (step) => ask(apiPath`tasks/${taskId}/lease/${step}`, { machine_id: machineId });
  await claim(send).catch((error: Error) => {
    console.log(`[Claude] Lease blocked: ${error.message}`);
    throw error;
  });

  const heart = setInterval(() => {
    // A beat that rejects is only logged; the timer goes on and the next one tries again.
    send('heartbeat').catch((error) => console.error(`[Claude] Lease heartbeat failed: ${failureText(error)}`));
  }, HEARTBEAT_MS);

  async function releaseTaskLease(): Promise<void> {
    // Stopped first, so that no new beat starts once the release is on its way.
    clearInterval(heart);
    try {
      await send('release');
    } catch (error) {
      console.error(`[Claude] Lease release failed: ${failureText(error)}`);
    }
  }

  let released: Promise<void> | undefined;
  // Keeps the promise, not a flag: a second caller waits for the same release instead of returning
  // before it is done.
  return { release: () => (released ??= releaseTaskLease()) };
}

async function claim(send: Send): Promise<void> {
  const { ok, status, fields } = await send('claim').catch((error: unknown) => {
    throw new Error(`lease claim error: ${failureText(error)}`, { cause: error });
  });
  // Tested before `ok`, since a 409 would otherwise end in the general message below. Without a
  // holder's name the text says "another worker".
  if (status === 409) {
    const holder = (isFields(fields.holder) && fields.holder.holder_name) || 'another worker';
    throw new Error(`Task is already being worked by ${String(holder)}. Not starting a second AI session.`);
  }
  if (!ok) throw new Error(`lease claim failed (HTTP ${status})`);
}
