import { SERIES, type SeriesKey } from './series.ts';

/** Stands before the name of what the graph draws in this colour. */
export function SeriesDot({ of }: { readonly of: SeriesKey }) {
  return (
    <span
      className="mr-1.5 inline-block size-2 flex-none rounded-full forced-color-adjust-none"
      style={{ backgroundColor: SERIES[of].color }}
    />
  );
}
