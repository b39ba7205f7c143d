import { useState } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import type { ServiceResult } from '#core/records/result.ts';
import { textKey } from '#ui/browse/addressKeys.ts';
import { EndNotice } from '#ui/browse/EndNotice.tsx';
import { FilterBar } from '#ui/browse/FilterBar.tsx';
import { ListTools } from '#ui/browse/ListTools.tsx';
import { SortDot } from '#ui/browse/SortDot.tsx';
import { StickyToolbar } from '#ui/browse/StickyToolbar.tsx';
import { useListAddress } from '#ui/browse/useListAddress.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { SearchField } from '#ui/forms/SearchField.tsx';
import { useSelection } from '#ui/lists/useSelection.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { MoreRows } from '#ui/loading/MoreRows.tsx';
import { pause } from '#ui/loading/pause.ts';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { usePages } from '#ui/loading/usePages.ts';
import { Specimen } from './Specimen.tsx';

interface Invoice {
  readonly id: number;
  readonly client: string;
  readonly status: string;
  readonly total: number;
}

const STATUSES = ['Open', 'Sent', 'Paid'];
const CLIENTS = ['Birch & Co', 'Kestrel Outdoors', 'Alder Bakery', 'Tern Coffee Roasters'];
const INVOICES: readonly Invoice[] = Array.from({ length: 24 }, (_, at) => ({
  id: 2043 - at,
  client: CLIENTS[at % 4]!,
  status: STATUSES[at % 3]!,
  total: 400 + ((at * 7919) % 9000),
}));
const PAGE_SIZE = 8;

const KEYS = { search: textKey(), sort: textKey(), status: textKey() };

/** What stands around a list whose search, order and filters are in the page's address. */
export default function ListPages() {
  const { address, search, change } = useListAddress(KEYS);
  const { sort, status } = address;
  const [isFilterOpen, setIsFilterOpen] = useState(false);
  const [isSelecting, setIsSelecting] = useState(false);
  const { selected, select } = useSelection<number>();

  const pages = usePages(
    JSON.stringify(address),
    async ({ offset }, signal): Promise<ServiceResult<Answer>> => {
      await pause(400, signal);
      const found = INVOICES.filter(
        (one) => one.client.toLowerCase().includes(address.search.toLowerCase()) && (!status || status === one.status),
      );
      if (sort === 'total') found.sort((one, other) => other.total - one.total);
      return { success: true, invoices: found.slice(offset, offset + PAGE_SIZE), total: found.length };
    },
    readAnswer,
  );

  return (
    <Specimen label="Invoices, with all that a page keeps in its address" className="px-6 max-md:px-3">
      <StickyToolbar>
        <div className="flex items-center gap-2 py-1">
          <span className="mr-auto font-semibold">Invoices</span>
          <SortDot
            kind="priority"
            label="The largest first"
            isOn={sort === 'total'}
            onClick={() => change({ sort: sort ? '' : 'total' })}
          />
          <ListTools
            isFilterOpen={isFilterOpen}
            isFiltered={Boolean(status || address.search)}
            onFilterToggle={() => setIsFilterOpen(!isFilterOpen)}
            isSelecting={isSelecting}
            onSelectingToggle={() => {
              setIsSelecting(!isSelecting);
              select([...selected], false);
            }}
          />
        </div>
        {isFilterOpen && (
          <FilterBar>
            {STATUSES.map((one) => (
              <button
                key={one}
                type="button"
                className="tlm-btn btn-ghost"
                aria-pressed={status === one}
                onClick={() => change({ status: status === one ? '' : one })}
              >
                {one}
              </button>
            ))}
            <SearchField
              className="w-55"
              label="Search invoices"
              placeholder="Search invoices..."
              text={search.text}
              onChange={search.setText}
              onEnter={search.searchNow}
            />
          </FilterBar>
        )}
      </StickyToolbar>
      <Loaded request={pages} skeleton={<SkeletonRows count={3} height={40} />} empty="No invoices">
        {(invoices) => (
          <ul className="tlm-rows mt-2">
            {invoices.map(({ id, client, total, ...invoice }) => (
              <li key={id} className="tlm-row min-h-10!">
                {isSelecting && (
                  <Checkbox
                    aria-label={`Invoice ${id}`}
                    checked={selected.has(id)}
                    onChange={({ target }) => select([id], target.checked)}
                  />
                )}
                <span className="flex-1 truncate">
                  {id} · {client}
                </span>
                <span className="text-ink-3">{invoice.status}</span>
                <Money amount={total} kind="clientRate" />
              </li>
            ))}
          </ul>
        )}
      </Loaded>
      <MoreRows more={pages.more} skeleton={<SkeletonRows count={1} height={40} />} />
      {pages.data && !pages.more && <EndNotice text="No more invoices" />}
    </Specimen>
  );
}

interface Answer {
  readonly invoices: readonly Invoice[];
  readonly total: number;
}

const readAnswer = ({ invoices, total }: Answer, { offset }: { readonly offset: number }) => ({
  rows: invoices,
  hasMore: offset + invoices.length < total,
});
