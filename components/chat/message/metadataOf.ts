import { isRecord, parseRecord } from '#core/lib/parseRecord.ts';
import type { ChatMessage } from '#core/records/chat.ts';

/** What makes a message a card: its `action`, and the fields of that. Text that can't be read counts as none. */
export function metadataOf<Fields extends object>({
  metadata,
}: Pick<ChatMessage, 'metadata'>): Partial<Fields> & { readonly action?: string } {
  const value: unknown = metadata; // some servers send the record itself
  return (isRecord(value) ? (value as Partial<Fields>) : parseRecord<Fields>(metadata ?? '')) ?? {};
}
