import { useRef, useState } from 'react';
import { invoicePath } from '#core/lib/invoices/invoicePath.ts';
import type { Amount } from '#core/records/amount.ts';
import type { InvoiceNumber, InvoiceStatus } from '#core/records/invoice.ts';
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import { TooltipBubble } from '#ui/overlay/TooltipBubble.tsx';
import { useMoneyText } from '../presentation/useMoneyText.ts';
import { usePresentationMode } from '../presentation/usePresentationMode.ts';

interface InvoiceBarStripProps {
  readonly details: readonly {
    readonly invoice_id: InvoiceNumber;
    readonly amount: Amount | null;
    readonly status: InvoiceStatus | '';
    readonly date: string | null;
  }[];
  readonly colors: Readonly<Record<InvoiceStatus, string>>;
}

/**
 * A client's invoices as thin bars, in as many lines as they need. Each opens its invoice. Tab stops once; the arrow keys
 * go along them.
 */
export function InvoiceBarStrip({ details, colors }: InvoiceBarStripProps) {
  const [tabStop, setTabStop] = useState(0);
  const [tooltip, setTooltip] = useState('');
  const moneyText = useMoneyText();
  const { hideClientRates } = usePresentationMode();
  const anchor = useRef<HTMLElement>(null);

  const showTooltip = (bar: HTMLElement, text: string) => {
    anchor.current = bar;
    setTooltip(text);
  };
  const hideTooltip = () => setTooltip('');

  return (
    <div role="toolbar" aria-label="Invoices" tabIndex={-1} className="flex flex-wrap gap-y-1" onKeyDown={moveFocus}>
      {details.map(({ invoice_id, amount, status: givenStatus, date }, at) => {
        const status = givenStatus || 'voided';
        const text = `#${invoice_id} | ${moneyText(amount, 'clientRate')} | ${status} | ${date ?? ''}`;
        return (
          <a
            key={invoice_id}
            href={invoicePath(invoice_id)}
            target="_blank"
            rel="noopener"
            aria-label={text}
            tabIndex={at === Math.min(tabStop, details.length - 1) ? 0 : -1}
            className="max-w-full flex-none px-px outline-offset-0" // half of each gap, so that a thin bar is easier to hit
            onMouseEnter={({ currentTarget }) => showTooltip(currentTarget, text)}
            onMouseLeave={hideTooltip}
            onFocus={({ currentTarget }) => {
              setTabStop(at);
              showTooltip(currentTarget, text);
            }}
            onBlur={hideTooltip}
          >
            <span
              className="block h-6 max-w-full forced-color-adjust-none"
              style={{ width: barWidth(hideClientRates ? 0 : amount), backgroundColor: colors[status] }}
            />
          </a>
        );
      })}
      {tooltip && <TooltipBubble anchor={anchor} text={tooltip} />}
    </div>
  );
}

/** Pixels: one for each 500 dollars above the first 500, and one for the smallest invoices. */
function barWidth(amount: Amount | null): number {
  const scale = Number(amount) / 500;
  return scale > 1 ? scale - 1 : 1;
}
