import type { AppState } from '../store/state.ts';

/** The view that is in sight: one beside the list of chats hides with it. */
export const shownView = ({ currentView, chatDrawerOpen }: Pick<AppState, 'currentView' | 'chatDrawerOpen'>) =>
  currentView?.position === 'attached' && !chatDrawerOpen ? undefined : currentView;
