/*
 * Reads and writes the messages of an invoice. A reader starts with the newest ones, then fetches
 * earlier ones by the id of a message already held. Most calls take the invoice number, but a
 * reaction takes a message id in the same place of the path, so the two must not be swapped.
 */
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type ChatMessage, chatMessage, type NewMessage, reactions, type RoomId } from '../records/chat.ts';
import type { InvoiceNumber } from '../records/invoice.ts';
import { list } from '../records/record.ts';

export interface NewInvoiceMessage
  extends NewMessage, Partial<Pick<ChatMessage, 'company_user_id' | 'timestamp' | 'metadata'>> {
  readonly invoice_id: InvoiceNumber;
  /** The internal one, when missing. */
  readonly room_type?: RoomId;
}

/** The newest messages, oldest first. */
export function getInvoiceMessages(number: InvoiceNumber) {
  return api.expecting({ messages: list(chatMessage) }).get(apiPath`invoice-messages/${number}`);
}

/**
 * Since the first load is oldest first, its first element gives `beforeId`: holding 41, 42 and 43,
 * pass 41.
 */
export function getMoreInvoiceMessages(number: InvoiceNumber, beforeId: ChatMessage['id']) {
  return api.expecting({ messages: list(chatMessage) }).get(apiPath`more-invoice-messages/${number}`, { id: beforeId });
}

export function sendInvoiceMessage(message: NewInvoiceMessage) {
  return api
    .expecting({ invoice_message: chatMessage })
    .post('invoice-messages', { invoice_message: message }, jsonBody);
}

/** Adds the person's reaction, or takes it back. */
export function reactToInvoiceMessage(messageId: ChatMessage['id'], emoji: string) {
  return api.expecting(reactions).post(apiPath`invoice-messages/${messageId}/reactions`, { emoji });
}

/**
 * Goes by invoice, with no message id, so it can't mark a single message.
 */
export function markInvoiceMessagesRead(number: InvoiceNumber) {
  return api.post(apiPath`invoice-messages/${number}/read`);
}
