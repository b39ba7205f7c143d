import type { NoticeTarget } from '../desktop/messages.ts';
import { resolveLink } from '../lib/links.ts';
import { openAskedViews } from '../navigation/openAskedViews.ts';
import { requestRoom } from '../navigation/requestRoom.ts';
import { readViewQuery } from '../navigation/viewsInQuery.ts';
import type { AppStore } from '../store/createAppStore.ts';

/** Opens what a notice tells of. */
export function openTarget(store: AppStore, { type, chatId, link, room }: NoticeTarget): void {
  if (type === 'direct_chat' && chatId) {
    openAskedViews(store, { chatDrawer: true, directChatId: String(chatId) });
    return;
  }
  const address = resolveLink(link);
  if (!address) return;

  const asked = readViewQuery(address.searchParams);
  if (asked.view) {
    if (room === undefined) openAskedViews(store, asked);
    else if (!requestRoom(store, asked.view, room)) {
      openAskedViews(store, { ...asked, view: { ...asked.view, data: { initialRoom: room } } });
    }
  } else if (address.pathname !== location.pathname) {
    // A link to the web client opens here as well, so only its path and query count.
    const page = new URL('/', location.href);
    page.pathname = address.pathname;
    page.search = address.search;
    location.assign(page);
  }
}
