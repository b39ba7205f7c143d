/*
 * Lists open blockers that wait for a client, each with its place, task, what is awaited and for
 * how long. The payload decides what is open; this code words it, and marks the rows whose client
 * has already replied.
 */
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import { counted } from '#core/lib/counted.ts';
import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';
import { NothingFound, SignalList } from './SignalList.tsx';
import { SignalRow } from './SignalRow.tsx';
import { taskPlace } from './taskPlace.ts';

const FOOTNOTE =
  "Open \"waiting on the client\" blockers across your company's tasks. Set one from a task's clock icon. A blocker clears when you clear it or the client's reply resolves it.";

/** Tasks that wait for a client. */
export const WaitingOnClientAnswer: AnswerView<FinanceAnswers['waiting_on_client']> = ({
  payload: { count, rows },
}) => {
  // The count decides, not the length of the rows, so the payload must keep the two in step.
  if (count === 0) {
    return (
      <NothingFound>
        Nothing is waiting on a client right now — no open tasks are marked "waiting on the client."
      </NothingFound>
    );
  }
  // A row stands for a blocker and not for a task, hence the key: two blockers on one task stay
  // apart. Zero days, or fewer, read "today", and 1 reads "1 day". A reply adds a mark but does
  // not take the row away.
  return (
    <SignalList head={`${counted(count, 'task')} waiting on the client:`} footnote={FOOTNOTE}>
      <ul>
        {rows.map((row) => (
          <SignalRow key={row.blocker_id} title={taskPlace(row)}>
            <p className="text-ink-3">{row.task.title}</p>
            <p>
              <span className="text-ink-3">Waiting for:</span> <TextWithAmounts text={row.waiting_for} />
              <span className="text-ink-3">
                {' · '}
                {row.days_waiting <= 0 ? 'today' : counted(row.days_waiting, 'day')}
              </span>
              {row.replied && (
                <span className="ml-2 text-10 font-medium tracking-wide text-success-ink uppercase">
                  client replied
                </span>
              )}
            </p>
          </SignalRow>
        ))}
      </ul>
    </SignalList>
  );
};
