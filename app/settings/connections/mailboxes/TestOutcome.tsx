/*
 * Shows whether a tried mailbox answered well, with the server's text and, after a success, the
 * size of its inbox.
 */
import { CircleCheck, TriangleAlert } from 'lucide-react';
import { counted } from '#core/lib/counted.ts';

export interface Outcome {
  readonly isGood: boolean;
  readonly text: string;
  /** How many messages are in the inbox. */
  readonly count?: number | undefined;
}

/** What came of trying a mailbox. */
export function TestOutcome({ isGood, text, count }: Outcome) {
  const Icon = isGood ? CircleCheck : TriangleAlert;
  // The count is checked for being a number, not for being truthy, so an empty inbox with 0
  // messages is told, too.
  return (
    <div className={`tlm-notice ${isGood ? 'is-success' : 'is-warning'}`}>
      <Icon className="tlm-i" />
      <div className="min-w-0 wrap-anywhere">
        <p>{text}</p>
        {isGood && typeof count === 'number' && <p>INBOX has {counted(count, 'message')}.</p>}
      </div>
    </div>
  );
}
