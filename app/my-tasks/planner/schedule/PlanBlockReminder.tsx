/*
 * Turns the blocks that start in the present minute into a queue of dialogs, each offering to
 * start a timer. When the minute or the data changes, an effect asks announceBlocks what is newly
 * due, pairs each block with its task and appends the pairs to the state. Rendering shows the head
 * of the queue once useTypingPause lets it; closing drops the head, so the next one follows.
 */
import { AlarmClock } from 'lucide-react';
import { useEffect, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { showSystemNotice } from '#core/realtime/showSystemNotice.ts';
import type { TimeBlock } from '#core/records/planning.ts';
import type { Task } from '#core/records/task.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { useOnClock } from '#ui/hooks/useOnClock.ts';
import { useTypingPause } from '#ui/hooks/useTypingPause.ts';
import { announceBlocks } from './announceBlocks.ts';
import { formatClock } from './clockTimes.ts';
import { minuteOfDay } from './HourLines.tsx';
import type { TimerRequest } from './timerRequest.ts';

interface PlanBlockReminderProps {
  /** Those of today. */
  readonly blocks: readonly TimeBlock[];
  /**
   * Searched for each due block's taskId, to get the project and, where the block has no label,
   * the title.
   */
  readonly tasks: readonly Task[];
  /** Today, "YYYY-MM-DD". */
  readonly date: string;
  readonly onStart: (request: TimerRequest) => void;
}

interface Reminder {
  readonly request: TimerRequest;
  /**
   * Its startMin decides whether the reminder stays in the queue when others come due, and its
   * times are shown in the dialog.
   */
  readonly block: TimeBlock;
}

/** Offers to start the timer of a task in the minute for which it is planned. */
export function PlanBlockReminder({ blocks, tasks, date, onStart }: PlanBlockReminderProps) {
  const minute = useOnClock(minuteOfDay);
  const [reminders, setReminders] = useState<readonly Reminder[]>([]);

  useEffect(() => {
    // announceBlocks writes its note as it answers, so a call is not a mere query: the same blocks
    // don't come back from the next one.
    const due = announceBlocks(blocks, date, minute).flatMap((block) => {
      const task = tasks.find(({ id }) => sameId(id, block.taskId));
      if (!task) return [];
      // Seconds out of minutes: 540 to 600 gives 3600. An end before the start gives 0, not a
      // negative duration.
      const duration = Math.max((block.endMin - block.startMin) * 60, 0);
      return [
        { block, request: { taskId: task.id, projectId: task.project_id, title: block.label || task.title, duration } },
      ];
    });
    // A dialog in a hidden tab goes unseen, so each due task also gets a system notice. It joins
    // the queue all the same.
    if (document.hidden) {
      for (const { request } of due) showSystemNotice({ title: 'Time to start', body: request.title, target: {} });
    }
    // Those of the same minute follow one another; what is due later takes the place of an older one.
    // oxlint-disable-next-line react/set-state-in-effect -- telling is noted on the machine, so it is no drawing's work
    if (due.length > 0) setReminders((now) => [...now.filter(({ block }) => block.startMin === minute), ...due]);
  }, [blocks, tasks, date, minute]);

  // Stands before the early return, since hooks must run in the same order on every render.
  const isShown = useTypingPause(reminders.length > 0);
  const [reminder] = reminders;
  if (!reminder || !isShown) return null;
  const { request, block } = reminder;
  // Compares by identity, so just this reminder goes, even if others have joined the queue since
  // the render.
  const close = () => setReminders((now) => now.filter((each) => each !== reminder));
  return (
    <Dialog name="It's time" className="w-75 items-center gap-3 p-6 text-center" onClose={close}>
      <p className="flex items-center gap-2 text-16 font-semibold">
        <AlarmClock className="tlm-i text-ink-3" />
        It's time
      </p>
      <p className="max-w-full wrap-anywhere">{request.title}</p>
      <p className="text-12 text-ink-3">
        {formatClock(block.startMin)} – {formatClock(block.endMin)}
      </p>
      <div className="mt-1 flex gap-2">
        <button type="button" className="tlm-btn btn-secondary" onClick={close}>
          Not now
        </button>
        <button
          type="button"
          className="tlm-btn btn-primary"
          onClick={() => {
            close();
            onStart(request);
          }}
        >
          Start timer
        </button>
      </div>
    </Dialog>
  );
}
