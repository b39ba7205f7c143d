import { desktopBridge } from '../desktop/desktopBridge.ts';
import type { NoticeTarget } from '../desktop/messages.ts';
import { resolveLink } from '../lib/links.ts';
import { openAskedViews } from '../navigation/openAskedViews.ts';
import { readViewQuery } from '../navigation/viewsInQuery.ts';
import type { AppStore } from '../store/createAppStore.ts';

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

function openTarget(store: AppStore, { type, chatId, link }: NoticeTarget): void {
  if (type === 'direct_chat' && chatId) {
    openAskedViews(store, { chatDrawer: true, directChatId: String(chatId) });
    return;
  }
  const address = resolveLink(link);
  if (!address) return;

  const asked = readViewQuery(address.searchParams);
  if (asked.view) {
    openAskedViews(store, asked);
  } else if (address.pathname !== location.pathname) {
    // A link to the web client opens here as well, so only its path and query count.
    const page = new URL('/', location.href);
    page.pathname = address.pathname;
    page.search = address.search;
    location.assign(page);
  }
}
