/*
 * Stacks the mailbox section above the calendar section; neither is given any props.
 */
import { CalendarSection } from './connections/calendars/CalendarSection.tsx';
import { MailboxSection } from './connections/mailboxes/MailboxSection.tsx';

export default function ConnectionSettings() {
  return (
    <>
      <MailboxSection />
      <CalendarSection />
    </>
  );
}
