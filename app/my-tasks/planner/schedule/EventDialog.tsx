/*
 * Shows the details of one calendar event, with a single button that leads out of the app. A
 * meeting link is preferred to the event's page in the calendar, and the button's words follow the
 * one chosen. Place, description and button are each left out when there is nothing to show.
 */
import { safeLink } from '#core/lib/links.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { eventTimes } from './layoutCalendarEvents.ts';

interface EventDialogProps {
  readonly event: CalendarEvent;
  readonly onClose: () => void;
}

/** An event of the person's calendar, and the way to it. */
export function EventDialog({ event, onClose }: EventDialogProps) {
  const title = event.title || 'Event';
  const meeting = safeLink(event.hangoutLink);
  // Falls back when `safeLink` gives nothing for the meeting; `meeting` is kept apart because the
  // button's label depends on it.
  const link = meeting ?? safeLink(event.htmlLink);
  return (
    <Dialog name={title} className="w-90" onClose={onClose}>
      <DialogHead title={title} onClose={onClose} />
      <div className="flex flex-col gap-3 overflow-auto px-6 py-4">
        <p>{eventTimes(event)}</p>
        {event.location && <p className="wrap-anywhere">📍 {event.location}</p>}
        {event.description && (
          <p className="max-h-55 flex-none overflow-auto wrap-anywhere whitespace-pre-wrap text-ink-2">
            {event.description}
          </p>
        )}
        {link && (
          <a href={link} target="_blank" rel="noopener noreferrer" className="tlm-btn btn-primary self-start">
            {meeting ? 'Join meeting' : 'Open in calendar'}
          </a>
        )}
      </div>
    </Dialog>
  );
}
