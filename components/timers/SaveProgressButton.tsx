/*
 * Offers a button that commits the work on a task without stopping the timer. It finds the
 * person's own running timer on that task and passes it, with the function that saves the timer's
 * note, to saveProgress.
 */
import { GitCommitHorizontal } from 'lucide-react';
import { useState } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useTimerNote } from './notes/useTimerNote.ts';
import { saveProgress } from './saveProgress.ts';

interface SaveProgressButtonProps {
  readonly task: Pick<Task, 'id' | 'title'>;
}

/** Commits what is done so far on a task, while the person's own timer on it runs. */
export function SaveProgressButton({ task }: SaveProgressButtonProps) {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  // All three must match: a paused timer, one on another task or a colleague's timer on this one
  // does not count.
  const timer = useSelect('timers', (timers) =>
    timers.find(
      ({ status, task_id, company_user_id }) =>
        status === 'running' && sameId(task_id, task.id) && sameId(company_user_id, me),
    ),
  );
  const { save } = useTimerNote();
  const [isBusy, setIsBusy] = useState(false);
  // Nothing is shown without such a timer, without a project on it, or where the desktop program
  // offers no git. The hooks stand above because React needs them called on every render.
  if (!timer?.project_id || !desktopBridge()?.gitCheckUncommittedChanges) return null;
  return (
    <IconButton
      Icon={GitCommitHorizontal}
      label="Save progress (commit without stopping)"
      subject={task.title}
      aria-busy={isBusy}
      onClick={async () => {
        // aria-busy does not block clicks, so a second commit during the first is prevented here.
        if (isBusy) return;
        setIsBusy(true);
        await saveProgress(timer, save);
        setIsBusy(false);
      }}
    />
  );
}
