import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { ChatMessage, SentAttachment } from '../records/chat.ts';
import type { CompanyUser } from '../records/person.ts';

export interface NewTimerMessage {
  readonly timer_id: number;
  readonly message: string;
  readonly room_type: number;
  readonly reply_to_id?: ChatMessage['id'];
  readonly attachments?: readonly SentAttachment[];
}

export function getTimerMessages(timerId: number) {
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

export function markTimerMessagesRead(timerId: number) {
  return api.post(apiPath`timer-messages/${timerId}/read`);
}
