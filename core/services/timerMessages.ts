import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { ChatMessage, NewMessage, RoomId } from '../records/chat.ts';
import type { CompanyUser } from '../records/person.ts';
import type { Timer } from '../records/timer.ts';

export interface NewTimerMessage extends NewMessage {
  readonly timer_id: Timer['id'];
  readonly room_type: RoomId;
}

export function getTimerMessages(timerId: Timer['id']) {
  return api
    .get<{ messages: ChatMessage[]; participants: CompanyUser[] }>(apiPath`timer-messages/${timerId}`)
    .then(exactAmounts);
}

export function sendTimerMessage(message: NewTimerMessage) {
  return api.post<{ timer_message: ChatMessage }>('timer-messages', message, jsonBody);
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
