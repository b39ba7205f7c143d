import { desktopBridge } from '../desktop/desktopBridge.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { openTarget } from './openTarget.ts';

/** Opens what a clicked notification or a link from outside names. Returns the end of it. */
export function followDesktop(store: AppStore): () => void {
  const bridge = desktopBridge();
  const stops = [
    bridge?.onNotificationClicked?.((target) => openTarget(store, target)),
    bridge?.onDeepLink?.(({ taskId }) => {
      if (taskId) store.openView('task', taskId);
    }),
  ];
  return () => stops.forEach((stop) => stop?.());
}
