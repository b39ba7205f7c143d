/*
 * Lists client messages that seem to want a reply, each with its place, task, author, an excerpt,
 * and a tag that says why it is here and how old it is. The choice of messages is made before the
 * payload arrives; here they are only worded.
 */
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import { counted } from '#core/lib/counted.ts';
import type { FinanceAnswers } from '#core/records/finances.ts';
import type { UnansweredMessage } from '#core/records/financeSignals.ts';
import type { AnswerView } from '../answerView.ts';
import { NothingFound, SignalList } from './SignalList.tsx';
import { SignalRow, SignalTag } from './SignalRow.tsx';
import { taskPlace } from './taskPlace.ts';

/**
 * Neither the 14 days nor the search for question marks is applied in this component, so a change
 * of those rules must be copied into this text.
 */
const FOOTNOTE =
  'Client-authored messages from the last 14 days that are the latest in their thread (no reply yet) and end with / contain a question mark or a request phrase. Heuristic, not certainty — it clears the moment anyone replies.';

/** Messages of clients without a reply. */
export const ClientMessagesAnswer: AnswerView<FinanceAnswers['client_messages_need_action']> = ({
  payload: { count, rows },
}) => {
  if (count === 0) {
    return (
      <NothingFound>
        No client messages are waiting on you — every recent client message that looked like a question or request has a
        reply after it.
      </NothingFound>
    );
  }
  // A reason other than "question" reads as "Made a request". Without an author, the "from" part
  // is left out together with its dot.
  return (
    <SignalList head={`${counted(count, 'client message')} may need a reply:`} footnote={FOOTNOTE}>
      <ul>
        {rows.map((row) => (
          <SignalRow key={row.message_id} title={taskPlace(row)}>
            <p className="text-ink-3">
              {row.task.title}
              {row.author && ` · from ${row.author}`}
            </p>
            <p className="italic">
              “<TextWithAmounts text={row.snippet} />”
            </p>
            <p>
              <SignalTag>
                {row.reason === 'question' ? 'Asked a question' : 'Made a request'} · {messageAge(row)}
              </SignalTag>
            </p>
          </SignalRow>
        ))}
      </ul>
    </SignalList>
  );
};

/**
 * Both figures come from the payload, and the days are not derived from the hours here. The two
 * must therefore agree.
 */
function messageAge({ hours_waiting, days_waiting }: UnansweredMessage): string {
  if (hours_waiting < 1) return 'just now';
  // 23 hours still reads "23h ago"; from 24 on the days take over, so 24 hours with 1 day reads "1
  // day ago".
  return hours_waiting < 24 ? `${hours_waiting}h ago` : `${counted(days_waiting, 'day')} ago`;
}
