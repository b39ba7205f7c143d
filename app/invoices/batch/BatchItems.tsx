import type { ReactNode } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import type { BatchPreviewClient } from '#core/records/batchInvoice.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import type { ItemList } from './batchChoice.ts';
import { monthsText } from './monthsText.ts';

interface BatchItemsProps {
  readonly client: BatchPreviewClient;
  readonly chosen: BatchPreviewClient;
  readonly onChoose: (list: ItemList, id: number, isChosen: boolean) => void;
}

/** What can be billed to a client beside time. */
export function BatchItems({ client, chosen, onChoose }: BatchItemsProps) {
  const { expenses, recurring_items } = client;
  const lineOf = (list: ItemList, id: number) => ({
    isChosen: chosen[list].some((item) => item.id === id),
    onChoose: (isChosen: boolean) => onChoose(list, id, isChosen),
  });
  return (
    <div className="pb-2 pl-7 md:pl-16">
      {expenses.length > 0 && <Head>Expenses ({expenses.length})</Head>}
      {expenses.map(({ id, report_at, notes, source, amount }) => (
        <Line key={id} {...lineOf('expenses', id)} amount={amount}>
          <span className="tlm-num flex-none text-ink-3">{report_at.slice(0, 10)}</span>
          <Cut text={notes} />
          {source === 'qb' && <span className="tlm-badge badge-success h-4 flex-none">QB</span>}
        </Line>
      ))}
      {recurring_items.length > 0 && <Head>Recurring items ({recurring_items.length})</Head>}
      {recurring_items.map(({ id, project_name, description, months, amount }) => (
        <Line key={id} {...lineOf('recurring_items', id)} amount={amount}>
          <span className="w-19 flex-none truncate text-ink-3 max-md:hidden" title={project_name ?? undefined}>
            {project_name}
          </span>
          <Cut text={description} />
          {months && months.length > 0 && <span className="flex-none text-ink-3">{monthsText(months)}</span>}
        </Line>
      ))}
    </div>
  );
}

function Head({ children }: { readonly children: ReactNode }) {
  return <p className="pt-1.5 text-11 leading-5 font-medium text-ink-3">{children}</p>;
}

function Cut({ text }: { readonly text: string | null }) {
  return (
    <span className="truncate" title={text ?? undefined}>
      {text}
    </span>
  );
}

interface LineProps {
  readonly isChosen: boolean;
  readonly onChoose: (isChosen: boolean) => void;
  readonly amount: number | null;
  readonly children: ReactNode;
}

function Line({ isChosen, onChoose, amount, children }: LineProps) {
  return (
    <label className="flex min-h-10 cursor-pointer items-center gap-2 text-12 md:min-h-6.5">
      <Checkbox checked={isChosen} onChange={({ target }) => onChoose(target.checked)} />
      {children}
      <Money amount={amount} kind="clientRate" format="plain" className="ml-auto flex-none md:pr-2" />
    </label>
  );
}
