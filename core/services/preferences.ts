import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { repeatable } from '../api/repeatable.ts';
import { needed, neededFlag } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';
import {
  type BotCounting,
  type ChatEmailDelays,
  type ChatVisibility,
  type LanguageSettings,
  type NotificationKey,
  type NotificationOverrides,
  notificationOverrides,
  type NotificationPreferences,
  notificationPreferences,
} from '../records/settings.ts';

export function getNotificationPreferences(signal?: AbortSignal): Promise<ServiceResult<NotificationPreferences>> {
  return api.expecting(notificationPreferences).get('user/notification-preferences', {}, signal);
}

/**
 * Saves the whole record as it is shown, also what stands in for choices that the server doesn't have yet: without these it
 * would switch them off. The record may be the answer that it was read from: what else that says is no preference.
 */
export function saveNotificationPreferences({
  success: _success,
  status: _status,
  message: _message,
  ...preferences
}: NotificationPreferences &
  Readonly<Partial<Record<'success' | 'status' | 'message', unknown>>>): Promise<ServiceResult> {
  const shown = structuredClone(preferences); // which forgets what of it is a stand-in
  return repeatable(() => api.put('user/notification-preferences', shown, jsonBody));
}

export function getNotificationOverrideSummary(signal?: AbortSignal): Promise<ServiceResult<NotificationOverrides>> {
  return api.expecting(notificationOverrides).get('user/notification-preferences/override-summary', {}, signal);
}

/** Makes every project follow the person's own choice again. */
export function resetNotificationOverrides(type: NotificationKey): Promise<ServiceResult> {
  return repeatable(() => api.post('user/notification-preferences/reset-overrides', { type }));
}

export function getChatEmailDelays(signal?: AbortSignal): Promise<ServiceResult<ChatEmailDelays>> {
  return api.expecting<ChatEmailDelays>({ regular: 5, urgent: 1 }).get('user/chat-email-delays', {}, signal);
}

export function setChatEmailDelays(regular: number, urgent: number): Promise<ServiceResult> {
  return repeatable(() => api.put('user/chat-email-delays', { regular, urgent }, jsonBody));
}

export function getChatVisibilityMode(): Promise<ServiceResult<{ mode: ChatVisibility }>> {
  return api.expecting<{ mode: ChatVisibility }>({ mode: needed }).get('user/chat-visibility');
}

export function setChatVisibilityMode(mode: ChatVisibility): Promise<ServiceResult> {
  return api.put('user/chat-visibility', { mode }, jsonBody);
}

export function getBotMessageCounting(signal?: AbortSignal): Promise<ServiceResult<BotCounting>> {
  return api.expecting<BotCounting>({ bot_messages_notify: neededFlag }).get('user/bot-message-counting', {}, signal);
}

export function setBotMessageCounting(bot_messages_notify: boolean): Promise<ServiceResult> {
  return repeatable(() => api.put('user/bot-message-counting', { bot_messages_notify }, jsonBody));
}

/** Business days, as typed; an empty text asks for the usual cycle. Answers what is now stored. */
export function setFeedReviewCycle(
  business_days: number | string,
): Promise<ServiceResult<{ business_days?: number | null }>> {
  return api
    .expecting<{ business_days?: number | null }>({})
    .put('user/feed-review-cycle', { business_days }, jsonBody);
}

export function getLanguageSettings(signal?: AbortSignal): Promise<ServiceResult<LanguageSettings>> {
  return api.expecting<LanguageSettings>({}).get('user/language-settings', {}, signal);
}

export function setPreferredLanguage(preferred_language: string): Promise<ServiceResult> {
  return repeatable(() => api.put('user/preferred-language', { preferred_language }, jsonBody));
}
