import { ChevronDown, ChevronRight } from 'lucide-react';
import { readInstant } from '#core/lib/time.ts';
import type { NotificationEvent } from '#core/records/operator.ts';
import type { Column } from '#ui/lists/column.ts';
import { recipientCount } from './recipientCount.ts';

const TIME = new Intl.DateTimeFormat(undefined, { dateStyle: 'medium', timeStyle: 'short' });

/** `opened` is the entry whose details are in view. */
export const eventColumns = (opened: NotificationEvent['id'] | undefined): readonly Column<NotificationEvent>[] => [
  {
    head: <span className="tlm-sr">Details</span>,
    width: 44,
    onPhone: 'key',
    cell: ({ id, title, event_type }, open) => {
      const isOpen = id === opened;
      const Chevron = isOpen ? ChevronDown : ChevronRight;
      return (
        <button
          type="button"
          aria-expanded={isOpen}
          aria-label={`Details: ${title || event_type}`}
          className="tlm-target flex text-ink-3"
          onClick={open}
        >
          <Chevron className="tlm-i tlm-i-14" />
        </button>
      );
    },
  },
  {
    head: 'Time',
    width: 164,
    onPhone: 'foot',
    cell: ({ created_at }) => {
      const time = readInstant(created_at);
      return time ? TIME.format(time.toDate()) : '-';
    },
  },
  {
    head: 'Event Type',
    width: 190,
    onPhone: 'end',
    cell: ({ event_type }) =>
      event_type ? (
        <code className="tlm-badge max-w-full font-mono">
          <span className="truncate" title={event_type}>
            {event_type}
          </span>
        </code>
      ) : (
        '-'
      ),
  },
  {
    head: 'Title',
    width: 180,
    grows: true,
    onPhone: 'title',
    cell: ({ title }) => <CutText text={title} />,
  },
  {
    head: 'Triggered By',
    width: 150,
    onPhone: 'fact',
    cell: ({ triggered_by_name }) => <CutText text={triggered_by_name} />,
  },
  {
    head: 'Recipients',
    width: 96,
    kind: 'number',
    onPhone: 'fact',
    cell: ({ users_list }) => recipientCount(users_list),
  },
  {
    head: 'Notified',
    width: 88,
    kind: 'number',
    onPhone: 'fact',
    cell: ({ users_to_notify }) => recipientCount(users_to_notify),
  },
];

function CutText({ text }: { readonly text: string | null }) {
  return (
    <span className="block truncate" title={text ?? undefined}>
      <bdi>{text || '-'}</bdi>
    </span>
  );
}
