import { api } from '../api/ApiClient.ts';
import { desktopBridge } from '../desktop/desktopBridge.ts';
import { apiPath } from '../lib/apiPath.ts';
import { secureLink } from '../lib/links.ts';
import { list, maybe } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';
import { type CalendarConnection, calendarConnection, type CalendarEvent, calendarEvent } from '../records/settings.ts';

export interface CalendarStatus {
  readonly connected: boolean;
  readonly email: string | null;
  readonly connections: readonly CalendarConnection[];
  readonly configured: true;
}

const NOT_CONFIGURED =
  "Google Calendar isn't configured on this server. Set GOOGLE_CLIENT_ID / GOOGLE_CLIENT_SECRET and the calendar redirect URI in the backend, then restart.";

/** The server gave no address at which a calendar can be connected. */
class CalendarNotConfigured extends Error {
  readonly code = 'GOOGLE_CALENDAR_NOT_CONFIGURED';
}

const NONE: CalendarStatus = { connected: false, email: null, connections: [], configured: true };

/** The calendars that the person has connected. A failure lists none, though nobody knows then. */
export async function getCalendarStatus(signal?: AbortSignal): Promise<ServiceResult<CalendarStatus, CalendarStatus>> {
  const answer = await api
    .expecting<Omit<CalendarStatus, 'configured'>>({ connected: false, connections: maybe(list(calendarConnection)) })
    .get('calendar/status', {}, signal);
  if (!answer.success) return { ...answer, ...NONE };
  const { connected, email, connections } = answer;
  return { success: true, connected, email: email || connections[0]?.email || null, connections, configured: true };
}

/** Forgets a connected calendar. */
export function disconnectCalendar(connectionId?: number | null): Promise<ServiceResult> {
  return api.delete(connectionId ? apiPath`calendar/disconnect?id=${connectionId}` : 'calendar/disconnect');
}

/**
 * Opens the page on which the person lets us read their calendar. Whether they do shows in the list of connections
 * alone. Throws with the text to show when the page cannot be opened. Nobody learns whether the browser has blocked it, so
 * its address is given, too.
 */
export async function connectCalendar(
  signal?: AbortSignal,
): Promise<{ readonly desktop: true; readonly address: string }> {
  const answer = await api.expecting<{ url?: string }>({}).get('calendar/google/auth', {}, signal);
  const address = answer.success ? secureLink(answer.url) : undefined;
  if (!address) {
    const reason = answer.message || (!answer.success && answer.error);
    throw new CalendarNotConfigured(reason || NOT_CONFIGURED);
  }
  const bridge = desktopBridge();
  if (bridge?.openExternal) {
    const opened = await bridge.openExternal(address);
    if (!opened.success) throw new Error(opened.error);
  } else {
    window.open(address, '_blank', 'noopener');
  }
  return { desktop: true, address };
}

/** The events of a day ("YYYY-MM-DD") and of those after it. */
export function getCalendarEvents(
  date: string,
  days = 1,
  signal?: AbortSignal,
): Promise<ServiceResult<{ readonly events: readonly CalendarEvent[] }>> {
  return api
    .expecting<{ readonly events: readonly CalendarEvent[] }>({ events: maybe(list(calendarEvent)) })
    .get('calendar/events', days > 1 ? { date, days } : { date }, signal);
}
