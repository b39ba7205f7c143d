import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { CurrentView } from '#core/store/state.ts';
import type { Parts } from './onDemand.tsx';

export interface ViewProps {
  readonly view: CurrentView;
  /** Its line in the list of chats, when that is loaded. */
  readonly info: ChatEntry | undefined;
  readonly onClose: () => void;
}

/** The detail views that stand alone over a page. None is built yet. */
export const views: Parts<Record<'task' | 'project' | 'invoice', ViewProps>> = {};
