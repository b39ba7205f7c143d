/*
 * Holds one set of filters for each tab and lets the controls change the set of the tab in view. A
 * change makes a new set, which runs the effect: it tells the parent what to ask for, saves both
 * sets and writes the shown one to the address. Payments just made can widen the payments' set
 * from outside, and a new visit starts both sets afresh.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { CopyLinkButton } from '#components/reports/filters/CopyLinkButton.tsx';
import { PeriodChoice } from '#components/reports/filters/PeriodChoice.tsx';
import {
  reportFiltersToQuery,
  saveReportFilters,
  writeReportFiltersToUrl,
} from '#components/reports/filters/reportFilterStore.ts';
import { ReportingZone } from '#components/reports/filters/ReportingZone.tsx';
import { choosesPeriod, monthPeriod } from '#components/reports/filters/reportPeriods.ts';
import { useNewVisit } from '#components/reports/filters/useNewVisit.ts';
import type { PayablePeriod } from '#core/services/timerLists.ts';
import { DateFilterInput } from '#ui/forms/DateFilterInput.tsx';
import { FilterCheckbox } from '#ui/forms/FilterCheckbox.tsx';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { MemberChoice } from './MemberChoice.tsx';
import { type PayableFilters, startPayableFilters, toPayableQuery } from './payableFilters.ts';
import { type MadePayments, widenFilters } from './widenFilters.ts';

/**
 * These names are also the keys of the panel's state, so startPayableFilters has to return a set
 * under each.
 */
export type FilteredTab = 'timers' | 'payments';

interface PayableFilterPanelProps {
  /** Each tab has filters of its own. */
  readonly viewMode: FilteredTab;
  /** The payments' filters change once, as far as they hide these. */
  readonly made: MadePayments | undefined;
  /** Told what to ask the server for: at first, after every change, and for each tab that comes into view. */
  readonly onChangeFilter: (filter: PayablePeriod, tab: FilteredTab) => void;
}

/** Chooses whose time and payments of which days are listed. */
export function PayableFilterPanel({ viewMode, made, onChangeFilter }: PayableFilterPanelProps) {
  const [sets, setSets] = useState(startPayableFilters);
  const [shown, setShown] = useState<MadePayments>();
  // Setting state while rendering makes React render again before anything is drawn, so the old
  // filters are not seen. Keeping `made` in `shown` ends the loop and lets the same object widen
  // the filters only once; a new object widens them again.
  if (made !== shown) {
    setShown(made);
    if (made) setSets((now) => ({ ...now, payments: widenFilters(now.payments, made) }));
  }
  const filters = sets[viewMode];
  // Builds on the latest state, so that two changes in a row do not undo each other, and leaves
  // the other tab's set the same object.
  const change = (changes: Partial<PayableFilters>) =>
    setSets((now) => {
      // Stays true once a period was chosen: a later change of member alone does not reset it.
      const isPeriodChosen = now[viewMode].isPeriodChosen || choosesPeriod(changes);
      return { ...now, [viewMode]: { ...now[viewMode], ...changes, isPeriodChosen } };
    });

  // An effect event reads the current callback and sets without being run by them: a parent that
  // passes a new function causes no new request.
  const apply = useEffectEvent(() => {
    onChangeFilter(toPayableQuery(filters), viewMode);
    saveReportFilters('payable', sets);
    writeReportFiltersToUrl(reportFiltersToQuery(filters));
  });
  // Compares `filters` by identity. Widening the payments while the timers are in view leaves the
  // timers' set untouched, so nothing is asked until the tab changes.
  useEffect(() => apply(), [filters, viewMode]);
  useNewVisit(() => setSets(startPayableFilters));

  const { startDate, endDate, anytime } = filters;
  /** One day ends "Anytime": the other is that of this month then. */
  const enter = (day: Partial<PayableFilters>) => {
    // If "Anytime" is on in June and the 10th is entered as the start, the period becomes June 10
    // to June 30. `day` is spread last, or the first of the month would overwrite it. Without
    // "Anytime" only the entered day changes.
    const { startDate: firstDay, endDate: lastDay } = monthPeriod();
    change({ ...(anytime && { startDate: firstDay, endDate: lastDay, anytime: false }), ...day });
  };

  return (
    <section
      aria-labelledby="payable_report"
      className="flex flex-wrap items-center gap-x-3 gap-y-2 [&_[role=switch]+span]:text-12 [&_label]:text-12" // one line
    >
      <h2 id="payable_report" className="mr-2 text-16 font-semibold max-md:w-full">
        Payable Report
      </h2>
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2 max-md:w-full">
        <MemberChoice filters={filters} onChange={change} />
        <FilterCheckbox
          id="check_not_user"
          label="Exclude"
          isChecked={filters.notUser}
          onChange={(notUser) => change({ notUser })}
        />
        <ToggleSwitch
          text="Active"
          isChecked={filters.isActiveUser}
          onToggle={() => change({ isActiveUser: !filters.isActiveUser })}
        />
      </div>
      <div className="flex flex-wrap items-center gap-2 max-md:w-full">
        <DateFilterInput
          id="start_date"
          label="Start Date"
          isLabelHidden
          day={anytime ? undefined : startDate}
          onEnter={(day) => enter({ startDate: day })}
        />
        <span className="text-ink-3">–</span>
        <DateFilterInput
          id="end_date"
          label="End Date"
          isLabelHidden
          day={anytime ? undefined : endDate}
          onEnter={(day) => enter({ endDate: day })}
        />
      </div>
      <PeriodChoice
        isAnytime={anytime}
        onChange={(period) => change({ startDate: period.startDate, endDate: period.endDate, anytime: period.anytime })}
      >
        <FilterCheckbox
          id="check_show_paid"
          label="Show Paid"
          isChecked={filters.showPaid}
          onChange={(showPaid) => change({ showPaid })}
        />
      </PeriodChoice>
      <span className="ml-auto max-md:hidden">
        <CopyLinkButton />
      </span>
      <ReportingZone />
    </section>
  );
}
