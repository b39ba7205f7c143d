/*
 * Chooses how a message about a change is drawn, trying the most specific form first: the due date
 * prompt, then a commitment card, then an invoice card, and a plain line for the rest.
 */
import type { ShownMessage } from '../chatRoom.ts';
import { ActivityLine } from './ActivityLine.tsx';
import { CommitmentCard, type CommitmentMetadata } from './CommitmentCard.tsx';
import { DueDatePrompt } from './DueDatePrompt.tsx';
import { InvoiceCard } from './InvoiceCard.tsx';
import { metadataOf } from './kindOfMessage.ts';
import { useAsksAboutDueDate } from './useAsksAboutDueDate.ts';

/** A message that tells of a change: a line, or a card when there is more to it. */
export function ActivityMessage({ message }: { readonly message: ShownMessage }) {
  const asksAboutDueDate = useAsksAboutDueDate(message);
  const metadata = metadataOf(message);
  // Comes before the metadata is looked at, so a message that asks about the due date gets the
  // prompt even if its metadata says `invoice_sent`.
  if (asksAboutDueDate) return <DueDatePrompt message={message} />;
  if (isCommitment(metadata)) {
    return (
      <div id={`msg-${message.id}`}>
        <CommitmentCard metadata={metadata} createdAt={message.created_at} />
      </div>
    );
  }
  if (metadata.action === 'invoice_sent') return <InvoiceCard message={message} />;
  return <ActivityLine message={message} />;
}

/**
 * Typed as unknown so that `includes` accepts an action of whatever type.
 */
const COMMITMENTS: readonly unknown[] = ['commitment_pending', 'commitment_confirmed', 'commitment_declined'];

/**
 * The narrowing rests on `action` alone.
 */
const isCommitment = (metadata: object): metadata is CommitmentMetadata =>
  'action' in metadata && COMMITMENTS.includes(metadata.action);
