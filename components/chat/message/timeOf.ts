import { momentOf } from '#core/lib/clock.ts';
import type { ChatMessage } from '#core/records/chat.ts';

/** When a message was sent, in milliseconds since 1970; 0 when nobody knows. */
export const timeOf = ({ timestamp, created_at }: Pick<ChatMessage, 'timestamp' | 'created_at'>) =>
  timestamp || momentOf(created_at) || 0;
