import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  aiUsage,
  foundUser,
  type InboundMailMessage,
  inboundMailMessage,
  type NotificationEvent,
  notificationEvent,
  platformStorage,
} from '../records/operator.ts';
import { list, maybe, neededFlag, neededNumber, record } from '../records/record.ts';

/** What the models cost in the last days, by company. */
export function getPlatformAiUsage(days = 30, signal?: AbortSignal) {
  return api.expecting(aiUsage).get('superadmin/ai-usage', { days }, signal);
}

/** What files take up, by company. */
export function getPlatformStorageUsage(signal?: AbortSignal) {
  return api.expecting(platformStorage).get('superadmin/storage-usage', {}, signal);
}

/** Of the newest ones. */
export const MOST_MAILS = 100;

/** Mail that found no task; with `all` what was placed and dismissed, too. */
export function getInboundMail(all = false, signal?: AbortSignal) {
  return api
    .expecting<{ readonly messages: readonly InboundMailMessage[]; readonly waiting: number }>({
      messages: maybe(list(inboundMailMessage)),
      waiting: 0,
    })
    .get('superadmin/inbound-mail', { all: all ? 1 : 0, limit: MOST_MAILS }, signal);
}

/** Makes a mail a message on a task. */
export function placeInboundMail(id: InboundMailMessage['id'], task_id: string) {
  return api.post(apiPath`superadmin/inbound-mail/${id}/place`, { task_id }, jsonBody);
}

export function dismissInboundMail(id: InboundMailMessage['id']) {
  return api.post(apiPath`superadmin/inbound-mail/${id}/dismiss`, {}, jsonBody);
}

interface Poll {
  /** False: this deployment reads no mailbox. */
  readonly configured?: boolean;
  readonly tally?: { readonly read: number; readonly attached: number; readonly unplaced: number };
}

/** Reads the mailbox now. */
export function pollInboundMail() {
  return api
    .expecting<Poll>({
      configured: maybe(neededFlag),
      tally: maybe(record<NonNullable<Poll['tally']>>({ read: 0, attached: 0, unplaced: 0 })),
    })
    .post('superadmin/inbound-mail/poll', {}, jsonBody, longJob());
}

/** One page of the realtime notifications, the newest first. */
export function getNotificationEventLogs(
  filter: { readonly page: number; readonly event_type?: string },
  signal?: AbortSignal,
) {
  return api
    .expecting<{
      readonly data: readonly NotificationEvent[];
      readonly current_page: number;
      readonly last_page: number;
      readonly total: number;
    }>({
      data: maybe(list(notificationEvent)),
      current_page: neededNumber,
      last_page: neededNumber,
      total: neededNumber,
    })
    .get('notification-event-logs', filter, signal);
}

/** People of all companies, by a part of their name or address. */
export function searchUsers(search: string, signal?: AbortSignal) {
  return api.expecting({ users: list(foundUser) }).get('superadmin/users', { search }, signal);
}
