import { timeToString } from '#core/lib/durations.ts';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { secondsOn } from '#core/timers/secondsOn.ts';
import { useClock } from '../useClock.ts';
import { asOfNow, type FetchedTimer, secondsAdded } from './fetchedTimer.ts';

/** For a timer that runs, or ran since its form was filled: what comes on top of the duration there. */
export function TimeOnTop({ fetched }: { readonly fetched: FetchedTimer }) {
  const current = useSelect('timers', (timers) => timers.find(({ id }) => sameId(id, fetched.timer.id)));
  const timer = asOfNow(fetched, current);
  const moment = useClock(timer.status === 'running');
  const seconds = secondsAdded(fetched, timer) + secondsOn({ ...timer, duration: 0 }, moment);
  return seconds > 0 && <p className="tlm-hint tlm-num">Plus {timeToString(seconds, true)} since the last start</p>;
}
