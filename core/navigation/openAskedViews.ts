import type { AppStore } from '../store/createAppStore.ts';
import type { AskedViews } from './viewsInQuery.ts';

export function openAskedViews(store: AppStore, { chatDrawer, view, directChatId }: AskedViews): void {
  store.batch(() => {
    if (chatDrawer) store.setItem('chatDrawerOpen', true);
    if (view) store.openView(view.type, view.id, view.position, view.data);
    else if (directChatId) store.setItem('selectedDirectChatId', directChatId);
  });
}
