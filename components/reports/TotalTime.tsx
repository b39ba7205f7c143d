import { timeToDecimal, timeToString } from '#core/lib/durations.ts';

interface TotalTimeProps {
  readonly seconds: number | undefined;
  readonly isLoading: boolean;
}

/** The time of all rows, in the head of a report. */
export function TotalTime({ seconds, isLoading }: TotalTimeProps) {
  const known = seconds !== undefined && (
    <>
      {timeToString(seconds)}
      <wbr />({timeToDecimal(seconds)})
    </>
  );
  return (
    <span className="block md:py-1.5">
      Time
      <br />
      {isLoading ? <span className="tlm-skeleton is-figure" /> : known || '—'}
    </span>
  );
}
