import type { AppStore } from '../store/createAppStore.ts';
import type { AskedViews } from './viewsInQuery.ts';

/** Beside the drawer lies one chat at a time, so the one before makes way. */
export function openAskedViews(store: AppStore, { chatDrawer, view, directChatId }: AskedViews): void {
  store.batch(() => {
    if (chatDrawer) store.setItem('chatDrawerOpen', true);
    if (view) store.openView(view.type, view.id, view.position, view.data);
    else if (directChatId) store.closeAttachedView();
    if (directChatId || view?.position === 'attached') store.setItem('selectedDirectChatId', directChatId);
  });
}
