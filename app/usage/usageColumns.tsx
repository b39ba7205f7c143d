import { formatMoney } from '#core/lib/formatMoney.ts';
import type { AiUsage, AiUsageSource } from '#core/records/operator.ts';
import type { Column } from '#ui/lists/column.ts';
import { companyName } from './companyName.ts';

const AI_USAGE_SOURCE_LABELS: Readonly<Record<AiUsageSource, string>> = {
  support_bot: 'Support bot',
  importer: 'Importer',
  runner: 'Runner',
  worker: 'Worker',
};

const sourceLabel = (source: string) =>
  Object.hasOwn(AI_USAGE_SOURCE_LABELS, source) ? AI_USAGE_SOURCE_LABELS[source as AiUsageSource] : source;

type UsageRow = AiUsage['companies'][number] & { readonly id: number };

export const usageColumns: readonly Column<UsageRow>[] = [
  {
    head: 'Company',
    width: 160,
    grows: true,
    onPhone: 'title',
    cell: (row) => <span className="-my-0.5 block text-13 font-medium wrap-anywhere">{companyName(row)}</span>,
  },
  { head: 'Calls', width: 96, kind: 'number', onPhone: 'fact', cell: ({ calls }) => calls.toLocaleString() },
  {
    head: 'By source',
    width: 280,
    grows: true,
    onPhone: 'line',
    cell: ({ by_source }) => (
      <span className="-my-0.5 flex flex-wrap gap-1.5">
        {Object.entries(by_source).map(([source, cost]) => (
          <span key={source} className="tlm-badge">
            {sourceLabel(source)}: {formatMoney(cost, 'local')}
          </span>
        ))}
      </span>
    ),
  },
  {
    head: 'Cost',
    width: 112,
    kind: 'number',
    onPhone: 'key',
    cell: ({ cost_usd }) => <b className="font-semibold">{formatMoney(cost_usd, 'local')}</b>,
  },
];
