/*
 * Feeds three charts with fixed sample data prepared when the module loads: a strip of invoices,
 * bars of paid and unpaid sums, and an area graph over weeks. Only the graph's ink depends on the
 * theme.
 */
import { InvoiceBarStrip } from '#components/invoices/InvoiceBarStrip.tsx';
import { STATUS_COLORS } from '#components/invoices/statusColors.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import AreaGraph from '#ui/charts/AreaGraph.tsx';
import { LineBarChart } from '#ui/charts/LineBarChart.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

/**
 * Number and month both count down from the index: the first entry is 2043 on 2026-09-02, the
 * ninth 2035 on 2026-01-02. A tenth entry would yield month 00, so the date formula has to change
 * before the list grows.
 */
const INVOICES = (
  [
    [8400, 'sent'],
    [12300, 'open'],
    [4080, 'sent'],
    [1000, 'paid'],
    [300, 'paid'],
    [13200, 'paid'],
    [900, ''],
    [2170, 'paid'],
    [120, 'voided'],
  ] as const
).map(([amount, status]: readonly [number, InvoiceStatus | ''], at) => ({
  invoice_id: invoiceNumber(`${2043 - at}`),
  amount,
  status,
  date: `2026-0${9 - at}-02`,
}));

/**
 * Widths are drawn at 20 dollars a pixel: 2,400 gives 120px, 800 gives 40px and 480 gives 24px.
 * The side texts are optional, and text is a string with HTML tags in it.
 */
const PAYMENTS = [
  {
    leftWidth: '120px',
    rightWidth: '40px',
    color: '#009688',
    leftText: '$2,400.00',
    rightText: '$800.00',
    text: 'Theo Okafor<br>Paid: $2,400.00<br>Unpaid: $800.00',
  },
  { leftWidth: '60px', rightWidth: '0px', color: '#E91E63', text: '<b>Ines Duarte</b><br>Paid: $1,200.00' },
  {
    leftWidth: '0px',
    rightWidth: '24px',
    color: '#FF9800',
    text: 'Priya <a href="https://example.test">Nair</a><script>alert(1)</script><br>Unpaid: $480.00',
  },
];

/**
 * Taken and free add up to 24 each week, so week 4 has 22 taken and 2 free. The keys of values
 * must match those in LINES.
 */
const BERTHS = [12, 18, 9, 22, 14].map((taken, at) => ({
  name: `Week ${at + 1}`,
  values: { taken, free: 24 - taken },
}));
const LINES = [
  { key: 'taken', color: '#50cd89' },
  { key: 'free', color: '#7f7fbf' },
];

export default function Charts({ isDark }: SectionProps) {
  return (
    <div className="grid gap-5 sm:grid-cols-2">
      <Specimen label="A client's invoices">
        <InvoiceBarStrip details={INVOICES} colors={STATUS_COLORS} />
      </Specimen>
      <Specimen label="Paid and unpaid">
        <LineBarChart lineArray={PAYMENTS} />
      </Specimen>
      <Specimen label="Values over time" className="h-60">
        <AreaGraph
          label="Berths, week by week"
          lines={LINES}
          places={BERTHS}
          ink={isDark ? 'white' : '#5f667c'}
          formatValue={String}
          renderHint={(at) => <p className="rounded-card bg-raised px-3 py-2 shadow-pop">{BERTHS[at]?.name}</p>}
        />
      </Specimen>
    </div>
  );
}
