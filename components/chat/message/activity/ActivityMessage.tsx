/*
 * Chooses how a message about a change is shown. Messages from the program, and those marked as
 * due-date messages, may become a card; the rest stay a plain line whatever they say. Among the
 * cards the open question about a due date comes first, then a commitment, then an invoice, and
 * what fits none of them ends as a line as well.
 */
import { isFromProgram } from '#core/lib/isFromProgram.ts';
import { needed, neededNumber, record, text } from '#core/records/record.ts';
import type { ShownMessage } from '../../chatRoom.ts';
import { metadataOf } from '../metadataOf.ts';
import { rowFocus } from '../rowFocus.ts';
import { ActivityLine } from './ActivityLine.tsx';
import { CommitmentCard, type CommitmentMetadata } from './CommitmentCard.tsx';
import { DueDatePrompt } from './DueDatePrompt.tsx';
import { InvoiceCard } from './InvoiceCard.tsx';
import { useAsksAboutDueDate } from './useAsksAboutDueDate.ts';

interface ActivityMessageProps {
  readonly message: ShownMessage;
  readonly isLast: boolean;
}

/** A message that tells of a change. */
export function ActivityMessage({ message, isLast }: ActivityMessageProps) {
  return (
    <article id={`msg-${message.id}`} aria-label="Activity" {...rowFocus(isLast)}>
      <LineOrCard message={message} />
    </article>
  );
}

function LineOrCard({ message }: Pick<ActivityMessageProps, 'message'>) {
  // Nobody gets a card by writing what one says.
  return isFromProgram(message) || message.is_due_date ? (
    <OwnWords message={message} />
  ) : (
    <ActivityLine message={message} />
  );
}

/** What the program says: a card where there is something to answer or to open. */
function OwnWords({ message }: Pick<ActivityMessageProps, 'message'>) {
  // Asked before any return, since hooks must run in the same order at each drawing.
  const asksAboutDueDate = useAsksAboutDueDate(message);
  const metadata = metadataOf(message);
  if (asksAboutDueDate) return <DueDatePrompt message={message} />;
  // The action is checked before the rest is read, so other kinds of metadata never reach the
  // commitment reader. If the reading gives nothing, the message goes on to the checks below and
  // ends as a line.
  const promise = COMMITMENTS.includes(metadata.action) && commitment.read(metadata, () => {}, '');
  if (promise) return <CommitmentCard metadata={promise} createdAt={message.created_at} />;
  if (metadata.action === 'invoice_sent') return <InvoiceCard message={message} />;
  return <ActivityLine message={message} />;
}

/**
 * Typed as unknown so that includes accepts an action of any type. Both constants may stand below
 * the components, as they are first read when one is drawn.
 */
const COMMITMENTS: readonly unknown[] = ['commitment_pending', 'commitment_confirmed', 'commitment_declined'];

const commitment = record<CommitmentMetadata>({
  action: needed,
  commitment_id: neededNumber,
  description: text,
  suggested_due_date: text,
  confirmed_due_date: text,
});
