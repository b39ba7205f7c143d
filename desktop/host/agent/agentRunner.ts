import { randomUUID } from 'node:crypto';
import { statSync } from 'node:fs';
import { hostname } from 'node:os';
import type { AgentStart, AgentStatus } from '#core/desktop/agent.ts';
import { askWorkspace } from '../../agent-tools/askWorkspace.ts';
import type { Answers } from '../channels.ts';
import { getGitBaseDir, getProjectGitConfig, resolveRepoPath } from '../git/repositories.ts';
import type { Host } from '../host.ts';
import type { Settings } from '../settings.ts';
import { announceSession } from './announceSession.ts';
import { findMcpServerPath } from './findMcpServerPath.ts';
import { findTaskId } from './findTaskId.ts';
import { launchAgent } from './launchAgent.ts';
import { type AgentSession, openSession } from './openSession.ts';
import { claimTaskLease, type TaskLease } from './taskLease.ts';

/** Agents that are not gone by then are ended by force when the program quits, since people wait for it. */
const PATIENCE_AT_QUIT_MS = 2000;

/** Runs coding agents on tasks, one for each task. */
export function createAgentRunner({ settings, mainWindow, folder: programFolder }: Host) {
  /** By task, the oldest first. One that was stopped stays until it is over, and the task's next one waits for that. */
  const sessions = new Map<string, AgentSession>();
  /** By task, until its session is open. */
  const starts = new Map<string, Promise<void>>();
  let quitting = new AbortController();

  function sendClaudeStatus(taskId: string, status: AgentStatus['status'], message: string): void {
    console.log(`[Claude] Task ${taskId}: ${status} - ${message}`);
    mainWindow.send('claude-status', { taskId, status, message });
  }

  async function startAgentSession(start: AgentStart) {
    const { task, mode = 'execute' } = start;
    console.log('[Claude] Start asked for with', Object.keys(start), 'and a task with', Object.keys(task));
    const projectId = start.projectId || task.projectId;
    const ask = askWorkspace(start.apiUrl, start.apiToken);
    const taskId = task.taskId || (projectId && (await findTaskId(ask, projectId, task.title)));
    if (!taskId) throw new Error(`No task with the title "${task.title}" was found. Not starting an AI session.`);

    console.log(`[Claude] Starting session for task "${task.title}" (${taskId}) in ${mode} mode`);
    if (starts.has(taskId) || sessions.get(taskId)?.isRunning()) {
      throw new Error('Claude session already running for this task');
    }
    const opened = open(taskId, start, workingFolder(settings, projectId));
    starts.set(taskId, opened);
    await opened.finally(() => starts.delete(taskId));
    void announceSession(ask, taskId, mode === 'plan');
    return { success: true, message: 'Claude Code session started', taskId };
  }

  async function open(taskId: string, start: AgentStart, folder: string): Promise<void> {
    await sessions.get(taskId)?.over;
    console.log(`[Claude] Working directory: ${folder}`);
    if (!statSync(folder, { throwIfNoEntry: false })?.isDirectory()) {
      throw new Error(`Working directory not found: ${folder}`);
    }
    quitting.signal.throwIfAborted();
    let lease: TaskLease | undefined;
    try {
      lease = await claimTaskLease(askWorkspace(start.apiUrl, start.apiToken), taskId, machineId(settings));
      quitting.signal.throwIfAborted();
      const mcpServer = findMcpServerPath(programFolder, getGitBaseDir(settings));
      const agent = await launchAgent({ start, taskId, folder, mcpServer });
      const session = openSession(agent, lease, (status, message) => sendClaudeStatus(taskId, status, message));
      sessions.set(taskId, { ...session, over: session.over.then(() => void sessions.delete(taskId)) });
      sendClaudeStatus(taskId, 'running', 'Claude Code session started');
    } catch (error) {
      await lease?.release();
      sendClaudeStatus(taskId, 'error', (error as Error).message);
      throw error;
    }
  }

  const answers = {
    'claude-start-session': startAgentSession,
    'claude-stop-session': (taskId) => {
      const session = sessions.get(taskId);
      if (!session?.isRunning()) return { success: false, message: 'No Claude session running for this task' };
      session.stop();
      return { success: true, message: 'Claude Code session stopped' };
    },
    'claude-get-status': (taskId) => {
      const session = sessions.get(taskId);
      if (!session?.isRunning()) return { success: true, running: false };
      const { startedAt, lastOutput } = session;
      return { success: true, running: true, startedAt: startedAt.toISOString(), lastOutput: lastOutput() };
    },
    'claude-get-running-sessions': () => ({
      success: true,
      sessions: [...sessions]
        .filter(([, session]) => session.isRunning())
        .map(([taskId, { startedAt }]) => ({ taskId, startedAt: startedAt.toISOString() })),
    }),
    'claude-get-enabled': () => ({ success: true, enabled: settings.get('claude.enabled') ?? false }),
    'claude-set-enabled': (isEnabled) => {
      settings.set('claude.enabled', isEnabled);
      return { success: true };
    },
  } satisfies Partial<Answers>;

  /** Ends all of them, also those that are about to start, and gives their tasks free. */
  async function stopAll(): Promise<void> {
    quitting.abort(new Error('The program is closing'));
    const stopOpen = () =>
      Promise.all(
        [...sessions.values()].map((session) => {
          session.stop(PATIENCE_AT_QUIT_MS);
          return session.over;
        }),
      );
    await Promise.all([stopOpen(), Promise.allSettled(starts.values()).then(stopOpen)]);
    quitting = new AbortController(); // the program goes on when its update cannot be installed
  }

  return { answers, stopAll };
}

/** The folder of the project's first repository, or the one around all repositories. */
function workingFolder(settings: Settings, projectId: string | null | undefined): string {
  const [first] = (projectId && getProjectGitConfig(settings, projectId)?.repos) || [];
  return first ? resolveRepoPath(settings, first.path) : getGitBaseDir(settings);
}

/** Names this installation to the server. */
function machineId(settings: Settings): string {
  const known = settings.get('machineInstallId');
  const id = known || randomUUID();
  if (!known) settings.set('machineInstallId', id);
  return `${hostname()}-${id}`;
}
