import type { AgentStatus } from '#core/desktop/agent.ts';
import type { Agent } from './runAgent.ts';
import type { TaskLease } from './taskLease.ts';
import type { TaskRelay } from './taskRelay.ts';

export interface AgentSession {
  readonly startedAt: Date;
  lastOutput(): string;
  /** False from the moment it is stopped or ends by itself. */
  isRunning(): boolean;
  /** The agent is ended by force when it has not ended by itself after so many milliseconds. */
  stop(patienceMs?: number): void;
  /** Resolves when the agent is gone and the server knows that the task is free. */
  readonly over: Promise<void>;
}

interface Held {
  readonly lease: TaskLease;
  readonly relay: TaskRelay;
}

type Send = (status: AgentStatus['status'], message: string) => void;

/** An agent at work on a task. However it ends, the task is given free once and the end is told once. */
export function openSession(agent: Agent, { lease, relay }: Held, send: Send): AgentSession {
  let isRunning = true;
  const end: Send = (status, message) => {
    if (!isRunning) return;
    isRunning = false;
    relay.close();
    void lease.release();
    send(status, message);
  };
  return {
    startedAt: agent.startedAt,
    lastOutput: agent.lastOutput,
    isRunning: () => isRunning,
    stop(patienceMs) {
      agent.end(patienceMs);
      end('stopped', 'Claude Code session stopped by user');
    },
    over: agent.ended.then((code) => {
      if (code === 0) end('completed', 'Claude Code session completed successfully');
      else end('error', `Claude Code session exited with code ${code}`);
      return lease.release();
    }),
  };
}
