import type { AgentCommits, AgentStatus } from '#core/desktop/agent.ts';
import type { EndWork } from './agentCommits.ts';
import { findFailure } from './findFailure.ts';
import type { Agent } from './runAgent.ts';
import type { TaskLease } from './taskLease.ts';
import type { TaskRelay } from './taskRelay.ts';

export interface AgentSession {
  readonly startedAt: Date;
  lastOutput(): string;
  /** False from the moment it is stopped or ends by itself. */
  isRunning(): boolean;
  /** The agent is ended by force when it has not ended by itself after so many milliseconds. `reason` is for the team. */
  stop(reason: string, patienceMs?: number): void;
  /** Resolves when the agent is gone and the server knows that the task is free. */
  readonly over: Promise<AgentOutcome>;
}

interface Held {
  readonly lease: TaskLease;
  readonly relay: TaskRelay;
  readonly endWork?: EndWork | undefined;
}

export interface AgentOutcome {
  /** Why it failed or was stopped, if it was. */
  readonly reason?: string | undefined;
  /** What it has left unpublished. */
  readonly commits?: AgentCommits | undefined;
}

type Send = (status: AgentStatus['status'], message: string) => void;

/** An agent at work on a task. However it ends, the task is given free once and the end is told once. */
export function openSession(agent: Agent, { lease, relay, endWork }: Held, send: Send): AgentSession {
  let isRunning = true;
  let stopReason: string | undefined;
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
    stop(reason, patienceMs) {
      if (isRunning) stopReason = reason;
      agent.end(patienceMs);
      end('stopped', 'Claude Code session stopped by user');
    },
    over: agent.ended.then(async (code) => {
      relay.close(); // at once: git may take its time
      const reason = isRunning
        ? findFailure({ code, stdout: agent.printed('stdout'), stderr: agent.printed('stderr') })
        : stopReason;
      const commits = await endWork?.(!reason); // the page asks about them when it is told of the end
      if (reason) end('error', reason);
      else end('completed', 'Claude Code session completed successfully');
      await lease.release();
      return { reason, commits };
    }),
  };
}
