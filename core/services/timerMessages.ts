/*
 * Reads, sends, edits and deletes the chat messages of timers, and marks them as read. The id in
 * the path changes its meaning: reading and marking take the timer's, editing and deleting the
 * message's. A new message names its timer in the body instead.
 */
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type ChatMessage, chatMessage, type NewMessage, type RoomId } from '../records/chat.ts';
import { companyUser } from '../records/person.ts';
import { list } from '../records/record.ts';
import type { Timer } from '../records/timer.ts';

export interface NewTimerMessage extends NewMessage {
  readonly timer_id: Timer['id'];
  readonly room_type: RoomId;
}

export function getTimerMessages(timerId: Timer['id']) {
  return api
    .expecting({ messages: list(chatMessage), participants: list(companyUser) })
    .get(apiPath`timer-messages/${timerId}`);
}

export function sendTimerMessage(message: NewTimerMessage) {
  // The answer holds the one message under timer_message, not in a messages list as when reading.
  return api.expecting({ timer_message: chatMessage }).post('timer-messages', message, jsonBody);
}

export function updateTimerMessage(id: ChatMessage['id'], change: Pick<ChatMessage, 'message'>) {
  return api.put(apiPath`timer-messages/${id}`, change, jsonBody);
}

export function deleteTimerMessage(id: ChatMessage['id']) {
  return api.delete(apiPath`timer-messages/${id}`);
}

export function markTimerMessagesRead(timerId: Timer['id']) {
  return api.post(apiPath`timer-messages/${timerId}/read`);
}
