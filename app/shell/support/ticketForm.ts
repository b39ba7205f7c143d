import { type FormFiles, NO_FILES } from '#components/files/upload/useFormFiles.ts';
import { stripHtmlTags } from '#core/lib/html.ts';
import { isSameDescription } from '#core/lib/sameDescription.ts';
import type { PageEvents } from '#core/navigation/pageEvents.ts';
import type { SupportTicket } from '#core/records/supportTicket.ts';

export type GivenTicket = NonNullable<PageEvents['open-support-ticket']>;

/** What is written about a ticket that the support doesn't have yet. */
export interface TicketForm extends FormFiles, Pick<SupportTicket, 'subject' | 'detail' | 'priority'> {
  /** The one that the ticket will have. */
  readonly id: string;
  /** What another part of the page began it with, which nobody has typed. */
  readonly given: GivenTicket | null;
}

/** It has no id before something is written: what comes back after a crash brings the one that it had. */
export const BLANK_TICKET: TicketForm = {
  ...NO_FILES,
  id: '',
  subject: '',
  detail: '',
  priority: 'new',
  given: null,
};

/** One part, so that a draft comes back whole: by its id we find out whether the server already has the ticket. */
export const TICKET_PARTS = [
  {
    label: 'Ticket',
    fields: Object.keys(BLANK_TICKET) as (keyof TicketForm)[],
    words(form: TicketForm) {
      if (!isBegun(form)) return '';
      const names = [...form.files.map(({ name }) => name), ...form.unstored];
      return [form.subject.trim(), stripHtmlTags(form.detail).trim(), ...names].filter(Boolean).join(', ');
    },
  },
];

/** Whether somebody would lose something of their own with the form. */
export function isBegun({ subject, detail, files, unstored, given }: TicketForm): boolean {
  if (files.length + unstored.length > 0) return true;
  return subject.trim() !== (given?.subject.trim() ?? '') || !isSameDescription(detail, given?.detail);
}
