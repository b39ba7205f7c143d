import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { redactText } from '../errors/redact.ts';
import type { Attachment } from '../records/attachment.ts';
import { answer, list } from '../records/record.ts';
import { type SupportTicket, supportTicket } from '../records/supportTicket.ts';
import { deleteTask, updateTask } from './tasks.ts';

export type NewSupportTicket = Pick<SupportTicket, 'id' | 'subject' | 'detail' | 'priority'> & {
  readonly attachments: readonly Attachment[];
};

export function createSupportTask(ticket: NewSupportTicket) {
  return api.expecting({ ticket: supportTicket }).post('support_task', ticket, jsonBody);
}

export const ticketList = answer<{ readonly tickets: readonly SupportTicket[] }>({ tickets: list(supportTicket) });

/** The person's own. */
export function getSupportTickets() {
  return api.expecting(ticketList).get('support_task');
}

export function setSupportTaskStatus(id: SupportTicket['id'], status: SupportTicket['status']) {
  return updateTask({ id, status });
}

export function deleteSupportTask(id: SupportTicket['id']) {
  return deleteTask(id);
}

/** Tells the support team of an error, without the secrets that addresses and texts may hold. */
export function reportSupportError(url: string, error: string) {
  return api.post('tasks/support-error', { url: redactText(url), error: redactText(error) }, jsonBody);
}
