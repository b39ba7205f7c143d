import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  type ChatMessage,
  chatMessage,
  messagePage,
  type NewMessage,
  reactions,
  type RoomId,
} from '../records/chat.ts';
import type { Project } from '../records/project.ts';

export interface NewProjectMessage extends NewMessage {
  readonly project_id: Project['id'];
  readonly room_type: RoomId;
}

export function sendProjectMessage(message: NewProjectMessage) {
  return api.expecting({ message: chatMessage }).post('project-messages', message, jsonBody);
}

export function getProjectMessages(projectId: Project['id']) {
  return api.expecting(messagePage.fields).get(apiPath`project-messages/${projectId}`);
}

/** Those before a message, which is named by its `created_at`. */
export function getOlderProjectMessages(projectId: Project['id'], before: ChatMessage['created_at']) {
  return api.expecting(messagePage.fields).get(apiPath`project-messages/${projectId}`, { before });
}

/** Adds the person's reaction, or takes it back. */
export function reactToProjectMessage(messageId: ChatMessage['id'], emoji: string) {
  return api.expecting(reactions).post(apiPath`project-messages/${messageId}/reactions`, { emoji });
}

/** Marks the messages of one room as read, or of all. */
export function markProjectMessagesRead(projectId: Project['id'], roomType: RoomId | null = null) {
  return api.post(apiPath`project-messages/${projectId}/read`, { room_type: roomType });
}
