import { now } from '#core/lib/time.ts';
import { useOnClock } from '#ui/hooks/useOnClock.ts';

const HOURS = Array.from({ length: 25 }, (_, hour) => `${hour % 12 || 12} ${hour % 24 < 12 ? 'AM' : 'PM'}`);

/** The names of the hours; their lines are the grid's own background. */
export function HourLines() {
  return HOURS.map((name, hour) => (
    <span key={hour} aria-hidden="true" className="tlm-hour" style={{ top: hour * 60 }}>
      {name}
    </span>
  ));
}

/** The present minute on the viewer's clock, after midnight. */
export function minuteOfDay(): number {
  const time = now();
  return time.hour() * 60 + time.minute();
}

/** Where the day stands. */
export function NowLine() {
  const minute = useOnClock(minuteOfDay);
  return <div className="tlm-now" style={{ top: minute }} />;
}
