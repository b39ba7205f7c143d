import type { AppStore } from '../store/createAppStore.ts';
import type { EventHandlers } from './eventHandler.ts';
import type { ChatEvent } from './events.ts';
import { messageEvents } from './messageEvents.ts';
import type { Notice } from './notices.ts';
import type { Person } from './person.ts';
import { taskEvents } from './taskEvents.ts';
import { workspaceEvents } from './workspaceEvents.ts';

const HANDLERS: EventHandlers = { ...messageEvents, ...taskEvents, ...workspaceEvents };

/** Applies a live event to the state and answers the notice that it raises. Unknown kinds do nothing. */
export function routeEvent(store: AppStore, event: ChatEvent, me: Person): Notice | undefined {
  if (!Object.hasOwn(HANDLERS, event.item_type)) return undefined;
  return HANDLERS[event.item_type]?.(store, event, me) ?? undefined;
}
