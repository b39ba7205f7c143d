import type { AppStore } from '../store/createAppStore.ts';
import type { AskedViews } from './viewsInQuery.ts';

/** Opens what an address asks for. Only one chat fits beside the drawer, so an open one is closed. */
export function openAskedViews(store: AppStore, { chatDrawer, view, directChatId }: AskedViews): void {
  store.batch(() => {
    if (chatDrawer) store.setItem('chatDrawerOpen', true);
    if (view) store.openView(view.type, view.id, view.position, view.data);
    else if (directChatId) store.closeAttachedView();
    if (directChatId || view?.position === 'attached') store.setItem('selectedDirectChatId', directChatId);
  });
}
