import type { AppState, CurrentView } from '../store/state.ts';

/** The keys by which an address tells what is open over its page. All others are the page's own. */
export const VIEW_KEYS = ['task_id', 'chat', 'chat_type', 'chat_view', 'chat_id', 'chat_room', 'dm'] as const;

type ViewQuery = { readonly [Key in (typeof VIEW_KEYS)[number]]?: string | number | undefined };

type OpenViews = Pick<
  AppState,
  'currentView' | 'editTaskId' | 'chatDrawerOpen' | 'selectedDirectChatId' | 'activeChatRoom'
>;

/** What an address, or a link, asks to open. */
export interface AskedViews {
  readonly chatDrawer: boolean;
  readonly view?: CurrentView | undefined;
  readonly directChatId?: string | undefined;
}

/** What the address has to say of the open views. Links from elsewhere name a chat by `chat_type`, so both names stand. */
export function toViewQuery(open: OpenViews): ViewQuery {
  const { currentView: view, editTaskId, chatDrawerOpen, selectedDirectChatId, activeChatRoom } = open;
  const standsAlone = view?.type === 'task' && view.position === 'standalone';
  const taskId = editTaskId ?? (standsAlone ? view.id : undefined);
  if (!chatDrawerOpen) return { task_id: taskId };
  if (view?.position !== 'attached') {
    return { task_id: taskId, chat: 'open', dm: view ? undefined : selectedDirectChatId };
  }
  return {
    task_id: taskId,
    chat: 'open',
    chat_type: view.type,
    chat_view: view.type,
    chat_id: view.id,
    chat_room: activeChatRoom ?? view.data?.initialRoom,
  };
}

/** One view at most: a task by itself before a chat beside the drawer, and that before a direct chat. */
export function readViewQuery(query: URLSearchParams): AskedViews {
  const { task_id, chat, chat_type, chat_view = chat_type, chat_id, chat_room, dm } = given(query);
  const chatDrawer = chat === 'open';
  if (task_id) return { chatDrawer, view: { type: 'task', id: task_id, position: 'standalone' } };
  if (chat_view && chat_id) {
    const data = chat_room ? { initialRoom: chat_room } : undefined;
    return { chatDrawer: true, view: { type: chat_view, id: chat_id, position: 'attached', data } };
  }
  return { chatDrawer, directChatId: chatDrawer ? dm : undefined };
}

/** The keys with a value. */
function given(query: URLSearchParams): Partial<Record<keyof ViewQuery, string>> {
  return Object.fromEntries([...query].filter(([, value]) => value));
}

/** What a query tells of the open views, and the rest, which is the page's own. */
export function splitQuery(search: string): { readonly views: string; readonly own: string } {
  const entries = [...new URLSearchParams(search)];
  const part = (isOfViews: boolean) =>
    String(
      new URLSearchParams(entries.filter(([key]) => (VIEW_KEYS as readonly string[]).includes(key) === isOfViews)),
    );
  return { views: part(true), own: part(false) };
}
