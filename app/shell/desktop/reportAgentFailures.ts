import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { showNotice } from '#core/realtime/showNotice.ts';
import { AI_ROOM } from '#core/records/chat.ts';
import type { AppStore } from '#core/store/createAppStore.ts';

/** Tells the person why a coding agent works no more, and leads to its room in the task's chat. Returns the end of it. */
export function reportAgentFailures(store: AppStore): () => void {
  const stop = desktopBridge()?.onClaudeStatus?.(({ taskId, message, failedTask }) => {
    if (failedTask === undefined) return;
    const link = `/?task_id=${encodeURIComponent(taskId)}`;
    const target = { link, taskId, type: 'task_message', room: AI_ROOM };
    showNotice(store, { title: `Claude has stopped working on "${failedTask}"`, body: message, target });
  });
  return () => stop?.();
}
