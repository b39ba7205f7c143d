import { sameId } from '../lib/sameId.ts';
import type { AppState } from '../store/state.ts';

/** The view that is in sight: one beside the list of chats hides with it. */
export const shownView = ({ currentView, chatDrawerOpen }: Pick<AppState, 'currentView' | 'chatDrawerOpen'>) =>
  currentView?.position === 'attached' && !chatDrawerOpen ? undefined : currentView;

type OpenTasks = Pick<AppState, 'currentView' | 'chatDrawerOpen' | 'editTaskId'>;

/** Whether a task is open in a dialog of its own: it may be the one in the view that is in sight. */
export const isTaskOnTop = ({ editTaskId, ...open }: OpenTasks): boolean =>
  Boolean(editTaskId) && !sameId(editTaskId, shownView(open)?.id);
