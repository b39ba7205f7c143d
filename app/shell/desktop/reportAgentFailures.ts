import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { requestRoom } from '#core/navigation/requestRoom.ts';
import { showSystemNotice } from '#core/realtime/showSystemNotice.ts';
import { AI_ROOM } from '#core/records/chat.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';

/** Time to read a reason that may be long. */
const SHOWN_MS = 20_000;

/** Tells the person why a coding agent works no more, and leads to its room in the task's chat. Returns the end of it. */
export function reportAgentFailures(store: AppStore): () => void {
  const stop = desktopBridge()?.onClaudeStatus?.(({ taskId, message, failedTask }) => {
    if (failedTask === undefined) return;
    const title = `Claude has stopped working on "${failedTask}"`;
    const openChat = () =>
      requestRoom(store, { type: 'task', id: taskId }, AI_ROOM) ||
      store.openView('task', taskId, 'standalone', { initialRoom: AI_ROOM });
    toastWithStep(`${title}. ${message}`, 'Open chat', openChat, { duration: SHOWN_MS });
    if (document.hasFocus()) return;
    const link = `/?task_id=${encodeURIComponent(taskId)}`;
    showSystemNotice({ title, body: message, target: { link, taskId, type: 'task_message', room: AI_ROOM } });
  });
  return () => stop?.();
}
