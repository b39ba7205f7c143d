/*
 * Lays out the filters for client, number and amount, and a reset button while something is not as
 * usual. A picked client goes straight into the filters through `change`, whereas number and
 * amount go through `search` and `amount`, which hold the text of their fields.
 */
import { RotateCcw } from 'lucide-react';
import { SearchField } from '#ui/forms/SearchField.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { AmountFilter } from './AmountFilter.tsx';
import { ClientFilter } from './ClientFilter.tsx';
import { hasUsualFilters } from './hasUsualFilters.ts';
import type { InvoiceList } from './useInvoiceList.ts';

/** Narrows the list down by client, number and amount. */
export function InvoiceFilters(list: InvoiceList) {
  const { filters, change, search, amount } = list;
  // The text in the fields counts beside the filters. `hasUsualFilters` also looks at year, month,
  // sorting and view, so a chosen March offers the reset although the three fields here are empty.
  const isUsual = hasUsualFilters(filters) && !search.text && !amount.text;
  return (
    <>
      <ClientFilter
        client={filters.client}
        onChange={(client) => change({ client })}
        onlyActive={filters.active}
        onOnlyActive={(active) => change({ active })}
      />
      <SearchField
        label="Search invoice number"
        placeholder="Search invoice #"
        className="w-50 max-md:w-auto max-md:flex-1"
        fieldClassName={search.text.trim() ? 'is-filtering' : ''}
        text={search.text}
        onChange={search.setText}
        onEnter={search.searchNow}
      />
      <AmountFilter {...list} />
      {!isUsual && (
        <button
          ref={passFocusOn}
          type="button"
          className="tlm-btn btn-ghost"
          title="Reset all filters"
          onClick={list.reset}
        >
          <RotateCcw className="tlm-i" />
          Reset
        </button>
      )}
    </>
  );
}
