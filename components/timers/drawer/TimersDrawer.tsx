/*
 * Brings together the week's chart, the day field, the total, the cards and the dialogs that add
 * or edit a timer. `useDayTimers` is asked for the day in view, while the timers themselves are
 * read from the store and narrowed by day and owner. Whoever picks a day, be it the chart, the
 * field or a timer just added, goes through `setDay`, so that timers carried over from an earlier
 * day are let go.
 */
import { Play, Plus, Timer as TimerIcon } from 'lucide-react';
import { useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { roleOf } from '#core/session/role.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useTracksTime } from '#core/timers/useTracksTime.ts';
import { DrawerHead } from '#ui/DrawerHead.tsx';
import { hasFormDraft } from '#ui/forms/useFormDraft.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { formatShortcutKeys } from '#ui/keyboard/formatShortcutKeys.ts';
import { KEYBOARD_SHORTCUTS } from '#ui/keyboard/shortcuts.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { AddTimerModal } from '../add/AddTimerModal.tsx';
import type { NewTimerFields } from '../add/newTimerFields.ts';
import { QuickAddTimerModal } from '../add/QuickAddTimerModal.tsx';
import { dayOf } from '../dayOf.ts';
import { EditTimerModal } from '../edit/EditTimerModal.tsx';
import { useNewTimer } from '../start/useNewTimer.ts';
import { DayField } from './DayField.tsx';
import { isCarriedOver, listTimers } from './listTimers.ts';
import { TimerList } from './TimerList.tsx';
import { TotalTime } from './TotalTime.tsx';
import { useDayTimers } from './useDayTimers.ts';
import { workedDays } from './workedDays.ts';
import { WorkedDaysChart } from './WorkedDaysChart.tsx';

/** Whose time an owner of the company looks at; everybody else has their own alone. */
const OWNERS = { my: 'My', other: 'Other', all: 'All' } as const;
type Owner = keyof typeof OWNERS;
/**
 * The buttons stand in the order of the keys above.
 */
const owners = Object.keys(OWNERS) as Owner[];

/** The person's time, day by day; an owner of the company sees everybody's. */
export default function TimersDrawer() {
  const { state } = useAppContext();
  const { timers, userData, isTimerStarting } = state;
  // Two ids of the same person: the list compares this one, the chart `user_id`. They are not
  // interchangeable.
  const me = userData?.companyUser.id;
  const userId = userData?.user_id;
  const isAdmin = roleOf(userData) === 'admin';
  const tracksTime = useTracksTime();

  const today = useToday();
  /** None for today, whichever day that becomes. */
  const [otherDay, setOtherDay] = useState<string>();
  const day = otherDay ?? today;
  /** Those that have run since an earlier day while this one is in view. */
  const [carriedOver, setCarriedOver] = useState<readonly Timer['id'][]>([]);
  // Today is stored as undefined and not as its date, or the view would stay on the old day after
  // midnight. Timers still running are collected again at the next render, even though the ids are
  // emptied here.
  const setDay = (chosen: string) => {
    setOtherDay(chosen === today ? undefined : chosen);
    setCarriedOver([]);
  };
  const [chosenOwner, setOwner] = useState<Owner>('my');
  // A choice counts for admins alone, so one made earlier has no effect if the role changes.
  const owner = isAdmin ? chosenOwner : 'my';
  const [dialog, setDialog] = useState<'quick' | 'full'>();
  /** What goes from the short form to the full one. */
  const [begun, setBegun] = useState<{ readonly typed: Partial<NewTimerFields>; readonly sent?: string | undefined }>();
  const [edited, setEdited] = useState<Timer>();
  const { days, areDaysLoading, isLoading, hasFailed, reload } = useDayTimers(day, today);
  // The button passes on a press only if its click count is below 2, so the second click of a
  // double click starts nothing. A press by keyboard counts as 0 and gets through.
  const startTimer = useNewTimer();

  // A new timer is one's own and counts for today, so that is shown, also when it was started by the keyboard.
  const [wasStarting, setWasStarting] = useState(isTimerStarting);
  // State is set while rendering, which React allows for a component's own state and answers by
  // drawing again at once. `wasStarting` has to follow in the same step, or the condition would
  // hold at each render and never settle.
  if (wasStarting !== isTimerStarting) {
    setWasStarting(isTimerStarting);
    if (isTimerStarting) {
      setOtherDay(undefined);
      // With "All" chosen one's own timers are in view already, so that choice stays.
      if (owner === 'other') setOwner('my');
    }
  }

  // Only ids that are not yet noted are added, which ends the repeated render after one round. Ids
  // are kept and not timers, so a card that is paused or edited later shows its current state from
  // the store.
  const more = timers.filter((timer) => isCarriedOver(timer, today) && !carriedOver.includes(timer.id));
  if (more.length > 0) setCarriedOver([...carriedOver, ...more.map(({ id }) => id)]);

  // This may include timers of earlier days that were carried over. The total below leaves them
  // out by comparing `dayOf` with the day in view, so a timer begun yesterday has a card today but
  // adds nothing to today's sum.
  const listed = useMemo(() => {
    const isWanted = ({ company_user_id }: Timer) => isOf(owner, sameId(company_user_id, me));
    return listTimers(timers.filter(isWanted), day, today, carriedOver);
  }, [timers, day, today, carriedOver, owner, me]);
  // Takes the store's timers besides the loaded days, so that the chart follows a timer that
  // changes or is deleted without asking for the days again.
  const worked = useMemo(() => {
    const isWanted = ({ user_id }: Timer) => isOf(owner, sameId(user_id, userId));
    return workedDays(days, timers.filter(isWanted));
  }, [days, timers, owner, userId]);

  const closeDialog = () => setDialog(undefined);
  // A kept draft of the full form leads straight back to it. What an earlier short form handed
  // over is cleared first, so that it does not turn up in a new entry.
  const openAddTimer = () => {
    setBegun(undefined);
    setDialog(hasFormDraft('Add Timer') ? 'full' : 'quick');
  };
  /** It may count for another day than the one in view, or for somebody else: what was recorded is to be seen. */
  const show = (timer: Timer) => {
    // `dayOf` answers an empty text for a timer without a day; the day in view then stays.
    setDay(dayOf(timer) || day);
    // Under "My" a colleague's timer switches to "Other", and under "Other" one's own switches to
    // "My". Under "All" nothing is hidden, so `isOf` holds and the choice stays.
    if (!isOf(owner, sameId(timer.company_user_id, me))) setOwner(owner === 'my' ? 'other' : 'my');
  };

  return (
    <div className="tlm-drawer tlm-scrollbar h-full low:overflow-y-auto">
      <DrawerHead Icon={TimerIcon} title="Timers" />

      {/* Where there is little height this gives way first and scrolls, so that a card or two stay in view. */}
      <div className="tlm-scrollbar min-h-12 shrink-1000 overflow-y-auto px-4 pb-3 low:flex-none low:overflow-visible">
        {isAdmin && (
          <fieldset className="tlm-segments mb-4 flex" aria-label="Whose timers">
            {owners.map((name) => (
              <button
                key={name}
                type="button"
                className="tlm-segment"
                aria-pressed={name === owner}
                onClick={() => setOwner(name)}
              >
                {OWNERS[name]}
              </button>
            ))}
          </fieldset>
        )}
        <h3 className="mb-1 text-12 font-medium text-ink-2">Last 7 days tracked times</h3>
        {worked.length > 0 ? (
          <WorkedDaysChart days={worked} chosen={day} onChoose={setDay} />
        ) : (
          <div className={`h-32 ${areDaysLoading ? 'tlm-skeleton' : ''}`} />
        )}
        <div className="mt-3 flex items-center gap-2">
          <DayField day={day} onChange={setDay} />
          {tracksTime && (
            <>
              <HoverTooltip text="Add Timer" className="ml-auto">
                <button
                  type="button"
                  className="tlm-btn btn-secondary btn-icon"
                  aria-label="Add Timer"
                  onClick={openAddTimer}
                >
                  <Plus className="tlm-i" />
                </button>
              </HoverTooltip>
              <HoverTooltip text={`Start New Timer (${formatShortcutKeys(KEYBOARD_SHORTCUTS.START_TIMER.keys)})`}>
                <button
                  type="button"
                  className="tlm-btn btn-primary btn-icon"
                  aria-label="Start New Timer"
                  aria-busy={isTimerStarting}
                  aria-disabled={isTimerStarting}
                  onClick={({ detail: clicks }) => clicks < 2 && void startTimer()}
                >
                  {isTimerStarting ? <Spinner /> : <Play className="tlm-i" />}
                </button>
              </HoverTooltip>
            </>
          )}
        </div>
      </div>

      <TotalTime timers={listed.filter((timer) => dayOf(timer) === day)} />
      <TimerList
        key={`${otherDay} ${owner}`} // at midnight it stays, with the note that somebody writes
        timers={listed}
        isLoading={isLoading}
        onRetry={hasFailed ? reload : undefined}
        onEdit={setEdited}
      />

      <QuickAddTimerModal
        isOpen={dialog === 'quick'}
        day={day}
        onClose={closeDialog}
        onAdded={show}
        onSwitchToDetailed={(typed, sent) => {
          // Both are set in one event and drawn together, so the full form opens with the typed
          // fields already there.
          setBegun({ typed, sent });
          setDialog('full');
        }}
      />
      <AddTimerModal isOpen={dialog === 'full'} day={day} {...begun} onClose={closeDialog} onAdded={show} />
      <EditTimerModal timer={edited} onClose={() => setEdited(undefined)} />
    </div>
  );
}

/**
 * For "other" the right side is false, so a timer passes when `isMine` is false too; for "my" both
 * have to be true.
 */
function isOf(owner: Owner, isMine: boolean): boolean {
  return owner === 'all' || isMine === (owner === 'my');
}
