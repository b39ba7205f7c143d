/*
 * Puts a timer's card together and decides which actions it offers. The timer's state and the
 * user's id and role give three flags, for stopping one's own timer, ending a colleague's and
 * resuming, of which at most one holds. The parts get the timer as a prop and act on their own,
 * while the edit first saves the note. The card is memoised and the ticking clock and the typed
 * note live in parts of their own, so a tick or a letter need not draw the whole card again.
 */
import { GitCommitHorizontal } from 'lucide-react';
import { memo } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { sameId } from '#core/lib/sameId.ts';
import { readInstant } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { useColleague } from '../../people/useColleague.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { useProject } from '../../projects/useProject.ts';
import { isSettled } from '../isSettled.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { saveProgress } from '../saveProgress.ts';
import { timerSubject } from '../timerSubject.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { ActionButton } from './ActionButton.tsx';
import { ColleagueStopButton } from './ColleagueStopButton.tsx';
import { TimerBudget } from './TimerBudget.tsx';
import { TimerControl } from './TimerControl.tsx';
import { TimerDuration } from './TimerDuration.tsx';
import { TimerHead } from './TimerHead.tsx';
import { TimerNote } from './TimerNote.tsx';

interface TimerItemProps {
  readonly timer: Timer;
  /** Opens the dialog with everything that can be changed. */
  readonly onEdit: (timer: Timer) => void;
}

/** Seconds that a bumped timer counts. */
const BUMPED = 600;

/** A timer in the drawer. What ticks and what is typed in it are drawn by themselves. */
export const TimerItem = memo(function TimerItem({ timer, onEdit }: TimerItemProps) {
  const { bump } = useTimerActions();
  const note = useTimerNote();
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const isAdmin = useSelect('userData', isOwner);
  // Without a project that can be found, the budget below is left out.
  const project = useProject(timer.project_id);

  const isOwn = sameId(timer.company_user_id, me);
  const isRunning = timer.status === 'running';
  const isReviewed = Boolean(timer.reviewed_at);
  const canStop = isOwn && isRunning && !isReviewed;
  // One's own timer is left to TimerControl, so the two ways to stop are not shown side by side.
  const canEnd = isAdmin && !isOwn && isRunning;
  // A paid or a reviewed timer is settled and can't go on. The Bump button asks for this flag too,
  // so it is missing there however short the time is.
  const canResume = isOwn && !isRunning && !isSettled(timer);

  /** The dialog shows the note as it is stored. */
  const edit = async () => {
    // If the note can't be saved the dialog stays shut, as it would show the old text; the card
    // keeps the typed one.
    if (await note.save(timer)) onEdit(timer);
  };

  // Saving progress needs one's own running timer, a project and a desktop bridge that can check
  // for uncommitted changes, so in a plain browser its button is missing. Bump is there at 599
  // seconds and gone at 600. The note takes the focus on one's own running timer, not on a
  // colleague's.
  return (
    <article
      aria-label={`Timer ${timer.id}`}
      className={`rounded-[10px] border p-3 ${isRunning ? 'border-transparent bg-primary-tint' : 'border-line'}`}
    >
      <TimerHead timer={timer} isOwn={isOwn} onEdit={edit} />
      {project && (
        // The bar is as wide as the project's badge; words take the whole line.
        <div className="has-[.tlm-meter]:w-10">
          <TimerBudget timer={timer} project={project} />
        </div>
      )}
      <div className="mt-2 mb-1 flex min-h-8 items-center gap-2.5">
        {(canStop || canResume) && <TimerControl timer={timer} />}
        <TimerDuration timer={timer} />
        {canStop && timer.project_id && desktopBridge()?.gitCheckUncommittedChanges && (
          <ActionButton
            Icon={GitCommitHorizontal}
            text="Save progress"
            subject={timerSubject(timer)}
            tooltip="Save progress (commit without stopping)"
            run={() => saveProgress(timer, note.save)}
          />
        )}
        {canEnd && <ColleagueStopButton timer={timer} />}
        {canResume && timer.duration < BUMPED && (
          <ActionButton text="Bump" subject={timerSubject(timer)} run={() => bump(timer)} />
        )}
      </div>
      <TimerNote timer={timer} takesFocus={isOwn && isRunning} />
      <div className="mt-1 flex min-h-4 items-center gap-2 text-11 text-ink-3">
        <span>{timer.id}</span>
        <span className="flex-1">{readInstant(timer.report_at)?.format('YYYY-MM-DD h:mm A')}</span>
        {!isOwn && <Owner timer={timer} />}
        {!isReviewed && (
          <button
            type="button"
            className="tlm-btn btn-ghost btn-sm -my-1 -mr-2 text-ink-3"
            aria-label={rowLabel('Edit', timerSubject(timer))}
            onClick={edit}
          >
            Edit
          </button>
        )}
      </div>
    </article>
  );
});

/** Whose timer it is. */
function Owner({ timer: { company_user_id, is_ai_assisted } }: { readonly timer: Timer }) {
  // A component of its own, as a hook can't be called under a condition: this way the colleague is
  // looked up just for timers of others.
  const owner = useColleague(company_user_id);
  return (
    <span className="-my-2">
      <UserAvatar user={owner} size="sm" isBot={is_ai_assisted} />
    </span>
  );
}
