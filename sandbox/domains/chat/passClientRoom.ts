import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { CLIENT_ROOM } from '../company/clientRooms.ts';

interface Clients {
  readonly former: string | null | undefined;
  readonly next: string | null | undefined;
  /** The company that owns the tasks. */
  readonly team: number;
}

/**
 * Tasks or projects go to another client. All clients without a company talk in the same room, so what was said with the
 * former one moves to the team's, until the former one is back.
 */
export function passClientRoom(
  moved: readonly { readonly id: string }[],
  { former, next, team }: Clients,
  { messages }: Records,
): void {
  if (former === next) return;
  const ids = new Set(moved.map(({ id }) => id));
  for (const message of messages.filter(({ chat_id }) => ids.has(chat_id))) {
    if (former && message.room_type === CLIENT_ROOM) {
      change(messages, message, { room_type: team, former_client_id: former });
    } else if (next && message.former_client_id === next) {
      change(messages, message, { room_type: CLIENT_ROOM, former_client_id: undefined });
    }
  }
}
