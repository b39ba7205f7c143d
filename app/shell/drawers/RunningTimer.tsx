import { Folder, Square, SquareCheckBig } from 'lucide-react';
import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { ownTimersOfToday } from '#components/timers/ownTimersOfToday.ts';
import { useStopAtOnce } from '#components/timers/stop/useStopAtOnce.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { giveFocusBack } from '#ui/overlay/giveFocusBack.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { rememberOpener } from '#ui/overlay/openers.ts';

/** What the timer's task and project are edited with: each sets its id under a key of the state. */
const OPENERS = [
  { label: 'Open task', Icon: SquareCheckBig, subject: 'task_id', key: 'editTaskId' },
  { label: 'Open project', Icon: Folder, subject: 'project_id', key: 'editProjectId' },
] as const;

interface RunningTimerProps {
  /** The drawer's tab, which takes the focus when the timer is stopped. */
  readonly tab: RefObject<HTMLButtonElement | null>;
}

/** What the person can do with their running timer while its drawer is closed. */
export default function RunningTimer({ tab }: RunningTimerProps) {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const first = useSelect('timers', (timers) => ownTimersOfToday(timers, me)[0]);
  return first?.status === 'running' ? <TimerButtons timer={first} tab={tab} /> : null;
}

function TimerButtons({ timer, tab }: RunningTimerProps & { readonly timer: Timer }) {
  const { setItem } = useAppContext();
  const stop = useStopAtOnce();
  const [isStopping, setIsStopping] = useState(false);
  const buttons = useRef<HTMLSpanElement>(null);

  // The stop button disappears with the timer, so the focus goes to the tab.
  useLayoutEffect(() => {
    const element = buttons.current!;
    rememberOpener(element, tab.current);
    return () => giveFocusBack(element);
  }, [tab]);

  const stopTimer = async () => {
    setIsStopping(true);
    await stop(timer);
    setIsStopping(false);
  };

  return (
    <span ref={buttons} className="flex gap-1 pr-2 pointer-coarse:gap-5 pointer-coarse:px-3">
      {OPENERS.map(({ label, Icon, subject, key }) => {
        const id = timer[subject];
        if (!id) return null;
        return (
          <HoverTooltip key={key} text={label}>
            <button type="button" className="tlm-mini tlm-target" aria-label={label} onClick={() => setItem(key, id)}>
              <Icon className="tlm-i tlm-i-12" />
            </button>
          </HoverTooltip>
        );
      })}
      <button
        type="button"
        className="tlm-mini tlm-target is-stop"
        aria-label="Stop timer"
        aria-busy={isStopping}
        aria-disabled={isStopping}
        onClick={() => !isStopping && void stopTimer()}
      >
        <Square className="tlm-i-solid size-2" />
      </button>
    </span>
  );
}
