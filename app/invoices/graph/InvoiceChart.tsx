/*
 * Draws the figures of the months as lines, with a legend above them and a hint for a single
 * month. The presentation mode decides which series are left out of the legend, the lines and the
 * hint, so the three agree. The graph is loaded on demand and gets the series as keys with
 * colours, and the months as places with their values.
 */
import { useMemo } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { readableInk } from '#core/lib/colors.ts';
import { formatMoney } from '#core/lib/formatMoney.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { OnDemand } from '#ui/loading/onDemand.tsx';
import type { MonthFigures } from './monthFigures.ts';
import { DRAWN, SERIES, SERIES_KEYS, type SeriesKey } from './series.ts';
import { SeriesDot } from './SeriesDot.tsx';

/** Brings the library that draws, which no other page needs. */
const areaGraph = () => loadOnDemand(() => import('#ui/charts/AreaGraph.tsx'));

/**
 * The scale has the short form; the hint shows its amounts through Money.
 */
const formatAxis = (value: number) => formatMoney(value, 'localShort');

/** The months as lines. What an owner hides from those who look at the screen has none, and no place in the scale. */
export function InvoiceChart({ months }: { readonly months: readonly MonthFigures[] }) {
  const { state } = useAppContext();
  const { hides } = usePresentationMode();
  // Hiding goes by kind, not by series: with 'clientRate' hidden, paid, total and waiting go
  // together and labor cost is left.
  const drawn = DRAWN.filter((key) => !hides(SERIES[key].kind));
  // Stays the same array until the months change, so other renders don't hand the graph new
  // places.
  const places = useMemo(() => months.map(({ name, figures }) => ({ name, values: figures })), [months]);
  // With nothing hidden: "Labor cost, Paid billable, Total billable, Non-Invoiced amount, month by
  // month".
  const label = `${drawn.map((key) => SERIES[key].name).join(', ')}, month by month`;
  return (
    <div className="tlm-card flex h-125 flex-col gap-2 py-3">
      <ul className="flex flex-wrap gap-x-5 gap-y-1 px-5 text-12">
        {drawn.map((key) => (
          <li key={key}>
            <SeriesDot of={key} />
            {SERIES[key].name}
          </li>
        ))}
      </ul>
      <div className="mx-1 min-h-0 flex-1">
        <OnDemand
          load={areaGraph}
          props={{
            label,
            lines: drawn.map((key) => ({ key, color: SERIES[key].color })),
            places,
            ink: state.dark ? 'white' : readableInk('#a1a5b7', 'white'),
            formatValue: formatAxis,
            // Places are made from months in the same order, so at fits both. A place without a
            // month gives no hint.
            renderHint: (at) =>
              months[at] && <MonthHint month={months[at]} isHidden={(key) => hides(SERIES[key].kind)} />,
          }}
        />
      </div>
    </div>
  );
}

interface MonthHintProps {
  readonly month: MonthFigures;
  readonly isHidden: (key: SeriesKey) => boolean;
}

/**
 * Goes through all series, so it also tells the two profits that have no line of their own. The
 * border above potential parts them from the costs and billed sums they are worked out from.
 */
function MonthHint({ month: { name, figures }, isHidden }: MonthHintProps) {
  return (
    <div role="status" className="min-w-54 rounded-card bg-raised px-3 py-2.5 text-12 leading-[22px] shadow-pop">
      <strong className="font-semibold">{name}</strong>
      {SERIES_KEYS.filter((key) => !isHidden(key)).map((key) => (
        <p key={key} className={`flex items-center ${key === 'potential' ? 'mt-1 border-t border-line pt-1' : ''}`}>
          <SeriesDot of={key} />
          {SERIES[key].name}:{' '}
          <Money amount={figures[key]} kind={SERIES[key].kind} className="ml-auto pl-4 font-semibold" />
        </p>
      ))}
    </div>
  );
}
