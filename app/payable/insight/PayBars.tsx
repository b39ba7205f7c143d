/*
 * Turns the bars of one table row into chart data: a colour, two widths, two sums and a text for
 * each. The widths come from the caller's scale, and the sums from a formatter that heeds
 * presentation mode. While worker rates are hidden, the widths and the percentage are replaced
 * here as well.
 */
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { PRESENTATION_MASK, usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { escapeHtml } from '#core/lib/html.ts';
import { readDay, readInstant } from '#core/lib/time.ts';
import { LineBarChart } from '#ui/charts/LineBarChart.tsx';
import { usePayee } from '../usePayee.ts';
import type { PayBar } from './insightRows.ts';

interface PayBarsProps {
  readonly bars: readonly PayBar[];
  readonly widthOf: (amount: number) => string;
}

/** The length of each bar while it may not tell the amount. */
const HIDDEN_WIDTH = '64px';

/** What was paid in the person's colour, what is left to pay in red. */
export function PayBars({ bars, widthOf }: PayBarsProps) {
  const { hideWorkerRates: isHidden } = usePresentationMode();
  const moneyText = useMoneyText();
  const payee = usePayee();
  const money = (amount: number) => moneyText(amount, 'workerRate', 'plain');
  // The lengths from `barWidths` are in cqi units, which are measured against this container.
  return (
    <div className="@container">
      <LineBarChart
        lineArray={bars.map(({ memberId, paid, unpaid, percent, payed_at, created_at }) => {
          const { name, color } = payee(memberId);
          // A payment without a `payed_at` is dated by when it was recorded.
          const day = readDay(payed_at) ?? readInstant(created_at);
          // Only a single payment has no `percent`, and it is told by its date instead of a name.
          // Comparing with undefined keeps the line of somebody at 0%.
          const lines = [
            percent === undefined ? `Date: ${day?.format('YYYY/MMM/D') ?? ''}` : `Name: ${name}`,
            `Paid: ${money(paid)}`,
            `Unpaid: ${money(unpaid)}`,
            percent !== undefined && `Paid%: ${isHidden ? PRESENTATION_MASK : `${percent.toFixed(2)}%`}`,
          ];
          // Equal widths are needed while rates are hidden, since proportions would tell the pay
          // too. The lines are joined as HTML, so each is escaped first.
          return {
            color,
            leftWidth: isHidden ? HIDDEN_WIDTH : widthOf(paid),
            rightWidth: isHidden ? '0px' : widthOf(unpaid),
            leftText: money(paid),
            rightText: money(unpaid),
            text: lines.filter(Boolean).map(escapeHtml).join('<br>'),
          };
        })}
      />
    </div>
  );
}
