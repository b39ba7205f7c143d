import { sameId } from '../lib/sameId.ts';
import type { RoomId } from '../records/chat.ts';
import type { AppStore } from '../store/createAppStore.ts';
import type { CurrentView } from '../store/state.ts';
import { shownView } from './shownView.ts';

/** Asks an open chat to show one of its rooms. False when the chat is not open. */
export function requestRoom(store: AppStore, { type, id }: Pick<CurrentView, 'type' | 'id'>, room: RoomId): boolean {
  const view = shownView(store.now());
  const isOpen = view?.type === type && sameId(view.id, id);
  if (isOpen) store.setItem('requestedChatRoom', room);
  return isOpen;
}
