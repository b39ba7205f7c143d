import { apiPath } from '#core/lib/apiPath.ts';
import { type AskWorkspace, Refusal } from '../../agent-tools/askWorkspace.ts';
import { fieldsOf } from '../../agent-tools/fields.ts';

export interface TaskLease {
  /** Lets other machines have the task, once, however often it is called. Never fails. */
  release(): Promise<void>;
}

const HEARTBEAT_MS = 30_000;

/** Keeps other machines from having the task worked on until the lease is released. Fails when one of them does already. */
export async function claimTaskLease(ask: AskWorkspace, taskId: string, machineId: string): Promise<TaskLease> {
  const send = (step: 'claim' | 'heartbeat' | 'release') =>
    ask('POST', apiPath`tasks/${taskId}/lease/${step}`, { machine_id: machineId });
  await send('claim').catch((error: Error) => {
    const reason = whyNot(error);
    console.log(`[Claude] Lease blocked: ${reason}`);
    throw new Error(reason, { cause: error });
  });

  const heart = setInterval(() => {
    send('heartbeat').catch((error: Error) => console.error(`[Claude] Lease heartbeat failed: ${error.message}`));
  }, HEARTBEAT_MS);

  async function releaseTaskLease(): Promise<void> {
    clearInterval(heart);
    await send('release').catch((error: Error) => console.error(`[Claude] Lease release failed: ${error.message}`));
  }

  let released: Promise<void> | undefined;
  return { release: () => (released ??= releaseTaskLease()) };
}

function whyNot(error: Error): string {
  if (!(error instanceof Refusal)) return `lease claim error: ${error.message}`;
  if (error.status !== 409) return `lease claim failed (HTTP ${error.status})`;
  const holder = fieldsOf(error.fields.holder).holder_name || 'another worker';
  return `Task is already being worked by ${String(holder)}. Not starting a second AI session.`;
}
