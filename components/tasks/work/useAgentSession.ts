/*
 * Runs the steps between a click and a working agent: settle the branch, renew the token, hand the
 * task to the desktop program, then lead the person to the chat room where it writes. Each step
 * can end the start, and after the waits it is checked that the same person is still signed in.
 * Whether an agent runs is read from the shared session state, while being busy belongs to the one
 * control that uses the hook.
 */
import { useContext, useState } from 'react';
import { renewSession } from '#core/api/sendSigned.ts';
import type { AgentStart } from '#core/desktop/agent.ts';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { sameId } from '#core/lib/sameId.ts';
import { requestRoom } from '#core/navigation/requestRoom.ts';
import { AI_ROOM } from '#core/records/chat.ts';
import type { Task } from '#core/records/task.ts';
import { currentSender, getToken, isStillSignedIn } from '#core/session/session.ts';
import { settings } from '#core/settings.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { typedIn } from '../open/typedTexts.ts';
import { agentBranch } from './agentBranch.ts';
import { agentSessions, useIsAgentRunning } from './agentSessions.ts';

export type AgentMode = NonNullable<AgentStart['mode']>;

/** What an agent is told of its task. */
export type AgentTask = Pick<
  Task,
  'id' | 'title' | 'detail' | 'note' | 'status' | 'priority' | 'branch' | 'due_date' | 'project_id'
>;

const STARTED = {
  plan: 'Claude is analyzing — plan will appear in task chat',
  execute: 'Claude session started — check task chat for updates',
};

/** Starts and stops a coding agent on a task. What it writes stands in a room of the task's chat, which is shown then. */
export function useAgentSession(task: AgentTask, isTaskOpen: boolean) {
  const store = useContext(StoreContext)!;
  const isRunning = useIsAgentRunning(task.id);
  const [isBusy, setIsBusy] = useState(false);

  // Being busy ends even when the work throws or returns early, so a failed start cannot leave the
  // button blocked.
  const whileBusy = async (work: () => Promise<void>) => {
    setIsBusy(true);
    await work().finally(() => setIsBusy(false));
  };

  const start = (mode: AgentMode) =>
    whileBusy(async () => {
      // Taken before the first wait. A dialog about the branch may stay open for long, and the
      // answer must not start an agent for whoever signed in meanwhile.
      const sender = currentSender();
      try {
        // Plans change no file.
        const branch = mode === 'plan' ? { branchName: task.branch } : await agentBranch(store, task);
        // No branch means that the person declined or has been told why already, so this ends
        // without a toast.
        if (!branch || !isStillSignedIn(sender)) return;
        const apiToken = await freshToken();
        if (!apiToken) return toastError('No auth token found');
        // Checked again because renewing the token was another wait.
        if (!isStillSignedIn(sender)) return;
        // Read after the waits, so that the project's name is the current one.
        const { projects } = store.now();
        // Outside of the desktop program the chain gives undefined, which the check below treats
        // as a failed start. The branch is spread last, as the brief itself carries none.
        const answer = await desktopBridge()?.claudeStartSession?.({
          task: { ...briefOf(task, projects.find(({ id }) => sameId(id, task.project_id))?.name), ...branch },
          apiToken,
          apiUrl: `${settings.API_BASE}/api`,
          projectId: task.project_id,
          mode,
        });
        if (!answer?.success) return toastError(answer?.message || 'Failed to start Claude session');
        const id = answer.taskId ?? task.id;
        toastSuccess(STARTED[mode]);
        // A view that takes the request shows the room itself. If none does, the task is opened at
        // that room, unless this control already stands in the open task.
        if (requestRoom(store, { type: 'task', id }, AI_ROOM) || isTaskOpen) return;
        store.openView('task', id, 'standalone', { initialRoom: AI_ROOM });
      } catch (error) {
        console.error('[Claude] Failed to start a session:', error);
        toastError('Error starting Claude session');
      }
    });

  const stop = () =>
    whileBusy(async () => {
      // A rejected call becomes undefined and ends in the same toast as a refusal without a
      // message.
      const answer = await desktopBridge()
        ?.claudeStopSession?.(task.id)
        .catch(() => undefined);
      if (!answer?.success) return toastError(answer?.message || 'Failed to stop Claude session');
      // Turns the button back to Run at once instead of waiting for the desktop program to report
      // the end.
      agentSessions.set([task.id, undefined]);
      toastSuccess('Claude session stopped');
    });

  return { isRunning, isBusy, start, stop };
}

/** The page may have been open for long: an agent needs a token that lasts. */
async function freshToken(): Promise<string | undefined> {
  const token = getToken();
  if (token) await renewSession(token);
  // Read anew, since renewing replaces the token in the session; the one read above may be
  // outdated.
  return getToken();
}

/** With what is typed into the task and not saved yet. */
function briefOf(task: AgentTask, projectName = ''): AgentStart['task'] {
  // Typed values win over saved ones: with the title "Map" saved and "Map v2" typed, the agent is
  // told "Map v2".
  const { id, title, detail, note, status, priority, due_date, project_id } = { ...task, ...typedIn(task.id) };
  return {
    taskId: id,
    title,
    detail,
    note,
    status,
    priority,
    dueDate: due_date,
    projectId: project_id,
    projectName,
  };
}
