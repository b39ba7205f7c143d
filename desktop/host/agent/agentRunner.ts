/*
 * Starts coding agents for tasks, stops them and tells what they are doing. A start first settles
 * its task's id, then `open` claims what the agent needs, launches it and records it in
 * `sessions`, where it stays until its end has been announced. Until then the task stands in
 * `starts`. Both maps are needed to stop everything: the signal of `stopping` reaches starts that
 * have no session yet, while sessions are stopped directly. Whoever ends the program waits for
 * `stopAll`.
 */
import { randomUUID } from 'node:crypto';
import { statSync } from 'node:fs';
import { hostname } from 'node:os';
import type { AgentStart, AgentStatus } from '#core/desktop/agent.ts';
import type { AskWorkspace } from '../../agent-tools/askWorkspace.ts';
import type { Answers } from '../channels.ts';
import { getGitBaseDir, getProjectGitConfig, resolveRepoPath } from '../git/repositories.ts';
import type { Host } from '../host.ts';
import type { Settings } from '../settings.ts';
import { type EndWork, trackAgentCommits } from './agentCommits.ts';
import { announceEnd, announceSession } from './announceSession.ts';
import { findMcpServerPath } from './findMcpServerPath.ts';
import { findTaskId } from './findTaskId.ts';
import { keepBranch } from './keepBranch.ts';
import { launchAgent } from './launchAgent.ts';
import { type AgentSession, openSession } from './openSession.ts';
import { ownApiUrl } from './ownApiUrl.ts';
import { claimTaskLease, type TaskLease } from './taskLease.ts';
import { openTaskRelay, type TaskRelay } from './taskRelay.ts';
import { trackPerson } from './trackPerson.ts';

/** Agents that are not gone by then are ended by force when all are stopped, since people wait for the program to quit. */
const PATIENCE_MS = 2000;

/** Why an agent was stopped, as its task's chat is told. */
const BY_HAND = 'It was stopped by hand.';
const WITH_PROGRAM = 'Tallowmere was closed on the computer where it worked.';
const WITH_PERSON = 'The person for whom it worked has signed out.';

interface Opening {
  readonly start: AgentStart;
  readonly taskId: string;
  readonly projectId: string | null | undefined;
  /** Where the agent works. */
  readonly folder: string;
  readonly ask: AskWorkspace;
  /** Says that it is no longer wanted. */
  readonly signal: AbortSignal;
}

/** Runs coding agents on tasks, one for each task. */
export function createAgentRunner(host: Host) {
  const { settings, mainWindow, folder: programFolder } = host;
  /** By task, the oldest first. One that was stopped stays until it is over, and the task's next one waits for that. */
  const sessions = new Map<string, AgentSession & { readonly taskTitle: string }>();
  /** By task, until its session is open. */
  const starts = new Map<string, { readonly taskTitle: string; readonly opened: Promise<void> }>();
  // An aborted signal can't be reset, so each round of stopping is followed by a new controller.
  // Starts that took the old signal stay refused, and later ones are let through.
  let stopping = new AbortController();
  const agentCommits = trackAgentCommits(settings);
  const { askAsPerson, userId } = trackPerson(host, () => {
    stopAgents('You are no longer signed in', WITH_PERSON);
    stopping = new AbortController();
  });

  function sendClaudeStatus(sent: AgentStatus): void {
    console.log(`[Claude] Task ${sent.taskId}: ${sent.status} - ${sent.message}`);
    mainWindow.send('claude-status', sent);
  }

  // Finds the task's id, by its title if need be, and resolves once the agent's session is open,
  // not when its work is done. A failure at any step rejects, so the caller learns of it.
  async function startAgentSession(start: AgentStart) {
    const { task, mode = 'execute' } = start;
    console.log('[Claude] Start asked for with', Object.keys(start), 'and a task with', Object.keys(task));
    // Taken before the first await, so that signing out while the task is being looked up still
    // refuses this start.
    const { signal } = stopping;
    const projectId = start.projectId || task.projectId;
    const ask = askAsPerson(ownApiUrl(host.apiBase, start.apiUrl), start.apiToken);
    const taskId = task.taskId || (projectId && (await findTaskId(ask, projectId, task.title)));
    if (!taskId) throw new Error(`No task with the title "${task.title}" was found. Not starting an AI session.`);

    console.log(`[Claude] Starting session for task "${task.title}" (${taskId}) in ${mode} mode`);
    // Nothing is awaited from this check until `starts.set`, so two requests for one task can't
    // both pass. A session that was stopped but isn't over passes too, and `open` waits for it.
    if (starts.has(taskId) || sessions.get(taskId)?.isRunning()) {
      throw new Error('Claude session already running for this task');
    }
    const opened = open({ start, taskId, projectId, folder: workingFolder(settings, projectId), ask, signal });
    starts.set(taskId, { taskTitle: task.title, opened });
    // The entry goes on failure as well, or the task could never be started again.
    await opened.finally(() => starts.delete(taskId));
    return { success: true, message: 'Claude Code session started', taskId };
  }

  async function open({ start, taskId, projectId, folder, ask, signal }: Opening): Promise<void> {
    // `over` resolves after the earlier session has left the map, so its `sessions.delete` can't
    // remove the entry that this start will add.
    await sessions.get(taskId)?.over;
    console.log(`[Claude] Working directory: ${folder}`);
    if (!statSync(folder, { throwIfNoEntry: false })?.isDirectory()) {
      throw new Error(`Working directory not found: ${folder}`);
    }
    // The wait above may have been long. Nothing is claimed yet, so this can throw outside the
    // `try`, with nothing to undo.
    signal.throwIfAborted();
    let lease: TaskLease | undefined;
    let relay: TaskRelay | undefined;
    let releaseBranch: (() => void) | undefined;
    let endWork: EndWork | undefined;
    try {
      // A plan neither keeps a branch nor has its commits tracked, so `releaseBranch` and
      // `endWork` stay undefined for it.
      if (start.mode !== 'plan') releaseBranch = await keepBranch(settings, projectId, start.task);
      lease = await claimTaskLease(ask, taskId, machineId(settings));
      relay = await openTaskRelay(ask, taskId, projectId);
      const mcpServer = findMcpServerPath(programFolder, getGitBaseDir(settings));
      // Checked again after the slow claims, now inside the `try`, so that a refusal gives the
      // lease, relay and branch back.
      signal.throwIfAborted();
      if (start.mode !== 'plan') endWork = await agentCommits.begin(taskId, projectId, start.task, userId());
      const agent = await launchAgent({ start, taskId, folder, mcpServer, relay });
      const session = openSession(agent, { lease, relay, endWork }, (status, message) =>
        sendClaudeStatus({ taskId, status, message, ...(status === 'error' && { failedTask: start.task.title }) }),
      );
      void agent.ended.then(releaseBranch);
      const announced = announceSession(ask, taskId, start.mode === 'plan');
      // This longer `over` replaces the session's own in the map. Whoever waits for it, such as
      // the task's next start or `stopAll`, also waits until the chat has been told.
      const over = session.over.then(async (end) => {
        await announced; // the end stands below it
        await announceEnd(ask, taskId, end);
        sessions.delete(taskId);
        return end;
      });
      sessions.set(taskId, { ...session, over, taskTitle: start.task.title });
      sendClaudeStatus({ taskId, status: 'running', message: 'Claude Code session started' });
      // An abort during the launch found no session in the map to stop, so it is made up for here.
      // The error's `cause` holds the text for the chat, such as `WITH_PERSON`, while its message
      // is for the refused caller.
      if (signal.aborted) session.stop(String((signal.reason as Error).cause), PATIENCE_MS);
    } catch (error) {
      // Each of these may be undefined, depending on how far the start came. The lease goes last,
      // so the task stays claimed until the rest is undone.
      await endWork?.(false);
      releaseBranch?.();
      relay?.close();
      await lease?.release();
      sendClaudeStatus({ taskId, status: 'error', message: (error as Error).message });
      throw error;
    }
  }

  const answers = {
    'claude-start-session': startAgentSession,
    'claude-stop-session': (taskId) => {
      const session = sessions.get(taskId);
      if (!session?.isRunning()) return { success: false, message: 'No Claude session running for this task' };
      // Only asks the agent to stop, without the time limit used when all are stopped. The answer
      // doesn't wait for the end.
      session.stop(BY_HAND);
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
    ...agentCommits.answers,
    'claude-get-commits': async (branch?: string, ofProject?: string | null) => {
      // Agents still running are not waited for, since that could take as long as their work does.
      const ending = [...sessions.values()].filter((session) => !session.isRunning());
      await Promise.all(ending.map(({ over }) => over)); // one that was stopped may still commit
      return agentCommits.answers['claude-get-commits'](branch, ofProject);
    },
    'claude-get-enabled': () => ({ success: true, enabled: settings.get('claude.enabled') ?? false }),
    'claude-set-enabled': (isEnabled) => {
      settings.set('claude.enabled', isEnabled);
      return { success: true };
    },
  } satisfies Partial<Answers>;

  /** Ends all of them, also those that are about to start, whose person is told `refusal`. */
  function stopAgents(refusal: string, reason: string): void {
    stopping.abort(new Error(refusal, { cause: reason }));
    for (const session of sessions.values()) session.stop(reason, PATIENCE_MS);
  }

  /** The same before the program quits. Resolves when they are gone and their tasks are free. */
  async function stopAll(): Promise<void> {
    stopAgents('The program is closing', WITH_PROGRAM);
    // Starts come before sessions, because one that was past its last check still adds its
    // session. A refused start rejects, which `allSettled` puts up with.
    await Promise.allSettled([...starts.values()].map(({ opened }) => opened));
    await Promise.all([...sessions.values()].map(({ over }) => over));
    stopping = new AbortController(); // the program goes on when its update cannot be installed
  }

  /** Titles of the tasks that agents work on, or are about to. */
  function tasksAtWork(): readonly string[] {
    // Empty as soon as `stopAll` has begun, though agents may still be ending. Otherwise the
    // person who has just agreed to close would be asked again.
    if (stopping.signal.aborted) return [];
    const running = [...sessions.values()].filter((session) => session.isRunning());
    return [...running, ...starts.values()].map(({ taskTitle }) => taskTitle);
  }

  return { answers, stopAll, tasksAtWork };
}

/** The folder of the project's first repository, or the one around all repositories. */
function workingFolder(settings: Settings, projectId: string | null | undefined): string {
  // Without a project, its settings or any repository, `first` is undefined and the folder around
  // all repositories is used.
  const [first] = (projectId && getProjectGitConfig(settings, projectId)?.repos) || [];
  return first ? resolveRepoPath(settings, first.path) : getGitBaseDir(settings);
}

/** Names this installation to the server. */
function machineId(settings: Settings): string {
  // The id is made on first use and then kept in the settings, so later calls give the same name
  // as long as the host name stays, in the form `desk-<id>` on a host called `desk`.
  const known = settings.get('machineInstallId');
  const id = known || randomUUID();
  if (!known) settings.set('machineInstallId', id);
  return `${hostname()}-${id}`;
}
