import { useSyncExternalStore } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { Task } from '#core/records/task.ts';
import { SharedMap } from '#core/store/SharedMap.ts';

/** The tasks that agents of this machine work on, as the desktop program tells. */
export const agentSessions = new SharedMap<true>();

let readers = 0;
let stopListening: (() => void) | undefined;

/** However many controls are on the screen, the desktop program is listened to once. */
function subscribe(reader: () => void): () => void {
  const leave = agentSessions.subscribe(reader);
  if (readers++ === 0) listen();
  return () => {
    leave();
    if (--readers === 0) stopListening?.();
  };
}

function listen(): void {
  const bridge = desktopBridge();
  stopListening = bridge?.onClaudeStatus?.(({ taskId, status }) =>
    agentSessions.set([taskId, status === 'running' || undefined]),
  );
  bridge
    ?.claudeGetRunningSessions?.()
    .then((answer) => {
      if (!answer.success) return;
      agentSessions.clear();
      agentSessions.set(...answer.sessions.map(({ taskId }) => [taskId, true] as const));
    })
    .catch((error: unknown) => console.error('[Claude] Running sessions could not be read:', error));
}

/** Whether an agent works on a task, wherever it was started. */
export function useIsAgentRunning(taskId: Task['id']): boolean {
  return useSyncExternalStore(subscribe, () => agentSessions.now().has(taskId));
}
