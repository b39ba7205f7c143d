import { ReviewButton } from '#components/reports/ReviewButton.tsx';
import { TimerClientProject } from '#components/reports/TimerClientProject.tsx';
import { TimerCosts } from '#components/reports/TimerCosts.tsx';
import { TimerDate } from '#components/reports/TimerDate.tsx';
import { TimerHours } from '#components/reports/TimerHours.tsx';
import { TimerId } from '#components/reports/TimerId.tsx';
import { TimerMarks } from '#components/reports/TimerMarks.tsx';
import { TimerNotes } from '#components/reports/TimerNotes.tsx';
import { TimerPerson } from '#components/reports/TimerPerson.tsx';
import { TimerTask } from '#components/reports/TimerTask.tsx';
import { UnbilledAmount } from '#components/reports/UnbilledAmount.tsx';
import type { Timer } from '#core/records/timer.ts';
import type { Column } from '#ui/lists/column.ts';

/** What the review tells of each timer. */
export function reviewColumns(onReview: (timer: Timer) => Promise<void>): readonly Column<Timer>[] {
  return [
    {
      head: 'ID',
      width: 84,
      cell: (timer, open) => (
        <>
          <TimerId timer={timer} onOpen={open} />
          <TimerMarks timer={timer} />
        </>
      ),
    },
    { head: 'Rate', width: 144, kind: 'number', onPhone: 'key', cell: (timer) => <TimerCosts timer={timer} /> },
    { head: 'Project', width: 176, onPhone: 'subtitle', cell: (timer) => <TimerClientProject timer={timer} /> },
    { head: 'Date & Time', width: 152, cell: (timer) => <TimerDate timer={timer} /> },
    { head: 'User', width: 56, cell: (timer) => <TimerPerson timer={timer} showsBots /> },
    {
      head: 'Unbilled',
      width: 92,
      kind: 'number',
      onPhone: 'fact',
      cell: (timer) => <UnbilledAmount timer={timer} />,
    },
    { head: 'Time', width: 112, kind: 'number', cell: (timer) => <TimerHours timer={timer} /> },
    { head: 'Task', width: 156, grows: true, onPhone: 'title', cell: (timer) => <TimerTask timer={timer} /> },
    {
      head: 'Note',
      width: 156,
      grows: true,
      onPhone: 'line',
      cell: (timer) => <TimerNotes timer={timer} />,
    },
    {
      head: 'Action',
      width: 112,
      kind: 'controls',
      onPhone: 'end',
      cell: (timer) => <ReviewButton timer={timer} onReview={onReview} />,
    },
  ];
}
