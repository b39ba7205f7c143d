import type { NotificationPreferences } from '../records/settings.ts';
import { Edits } from '../store/edits.ts';

/** What the person has changed of what they are told of, and the server has not answered for yet. */
export const notificationEdits = new Edits<NotificationPreferences>('notification preferences');
