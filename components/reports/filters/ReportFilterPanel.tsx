/*
 * Puts the filters of the invoiceable report and of the timer review on the page, and ties them to
 * the records in the store. useReportFilters holds the filters; every control hands its part to
 * the same change function, and the new filters come back through the next render. The lists are
 * narrowed here, while the chips get wider lists, so that a choice can be removed even when its
 * row is hidden.
 */
import { type Ref, useImperativeHandle, useMemo } from 'react';
import type { EarlierTimers } from '#core/services/timerLists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DateFilterInput } from '#ui/forms/DateFilterInput.tsx';
import { FilterCheckbox } from '#ui/forms/FilterCheckbox.tsx';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { ChoiceColumn } from './ChoiceColumn.tsx';
import { ClientColumn } from './ClientColumn.tsx';
import { groupReportProjects } from './groupReportProjects.ts';
import { HiddenReviewed } from './HiddenReviewed.tsx';
import { PeriodChoice } from './PeriodChoice.tsx';
import { ProjectColumn } from './ProjectColumn.tsx';
import { ReportFilterFrame } from './ReportFilterFrame.tsx';
import type { ReportFilters } from './reportFilters.ts';
import { ReportingZone } from './ReportingZone.tsx';
import { SelectedFilterChips } from './SelectedFilterChips.tsx';
import { startFilters } from './startFilters.ts';
import { toReportQuery } from './toReportQuery.ts';
import { type ReportFilterOwner, useReportFilters } from './useReportFilters.ts';

interface ReportFilterPanelProps extends ReportFilterOwner {
  /** The page where tracked time is reviewed, not the one where it is invoiced. */
  readonly isReviewPage?: boolean;
  /** Reviewed time that waits for an invoice, while the filter leaves it out. */
  readonly hiddenReviewed?: EarlierTimers | null | undefined;
  /** For a step elsewhere on the page that shows what the filters hide. */
  readonly handle?: Ref<ReportFilterHandle>;
}

export interface ReportFilterHandle {
  /**
   * Merges some fields into the filters just as the controls do; the others stay.
   */
  readonly change: (changes: Partial<ReportFilters>) => void;
}

/**
 * Both stand outside the component and so stay the same objects between renders. The pages differ
 * in their name alone, which keeps their stored filters apart.
 */
const INVOICEABLE = { page: 'invoiceable', start: startFilters, toQuery: toReportQuery } as const;
const REVIEW = { ...INVOICEABLE, page: 'timer-review' } as const;

/** Chooses what a report of everybody's time covers. */
export function ReportFilterPanel({ isReviewPage = false, hiddenReviewed, handle, ...owner }: ReportFilterPanelProps) {
  const { clients, projects, company_users: people } = useAppContext().state;
  // owner is what remains of the props, such as onChangeFilter, and goes on to the hook as it
  // came.
  const { filters, change } = useReportFilters(isReviewPage ? REVIEW : INVOICEABLE, owner);
  // Without a list of dependencies the handle is renewed with each render, so it holds the latest
  // change.
  useImperativeHandle(handle, () => ({ change }));
  const { selectedClients, selectedProjects, selectedUsers, isActiveClient, isActiveProject, isActiveUser } = filters;

  // Leaves out a client that has both a parent and a client to bill: Kids with parent 2 and billed
  // to 2 gets no row, as choosing Dental covers it. With just one of the two ids, a client stays
  // listed.
  const billedClients = useMemo(
    () => clients.filter(({ parent_client_id, billable_client_id }) => !(parent_client_id && billable_client_id)),
    [clients],
  );

  // Takes single fields instead of filters, because a new day or user would otherwise regroup all
  // projects and give the column new groups.
  const projectGroups = useMemo(
    () => groupReportProjects({ selectedClients, isActiveClient, isActiveProject }, clients, projects),
    [selectedClients, isActiveClient, isActiveProject, clients, projects],
  );

  const peopleGroups = useMemo(() => {
    // Guests are left out even when inactive people are shown.
    const options = people.filter(
      ({ user_role, status }) => user_role !== 'guest_user' && (!isActiveUser || status === 'active'),
    );
    return [{ key: 'people', options }];
  }, [people, isActiveUser]);

  // Chips look clients up among all of them, so Kids or an archived client from the address can be
  // taken out. Projects come from the groups, where one may stand under two clients. A date field
  // is empty while its flag is off, whatever day is stored; entering a day ends Anytime and sets
  // the flag of that field alone, so the other end stays open.
  return (
    <ReportFilterFrame
      title={isReviewPage ? 'Review Timers' : 'Invoiceable Report'}
      listed="Clients, projects, users"
      lists={
        <>
          <ClientColumn clients={billedClients} filters={filters} onChange={change} />
          <ProjectColumn projects={projectGroups} filters={filters} onChange={change} />
          <ChoiceColumn
            kind="user"
            title="Users"
            groups={peopleGroups}
            chosen={selectedUsers}
            onChoose={(ids) => change({ selectedUsers: ids })}
            isExcluding={filters.notUser}
            onExclude={(notUser) => change({ notUser })}
            isActiveOnly={isActiveUser}
            onActiveOnly={(isActive) => change({ isActiveUser: isActive })}
          >
            {(user) => (
              <>
                <UserAvatar user={user} size="xs" showTooltip={false} aria-hidden />
                <span className="truncate">{user.name}</span>
              </>
            )}
          </ChoiceColumn>
        </>
      }
      chips={
        <>
          <SelectedFilterChips
            selectedClients={selectedClients}
            selectedProjects={selectedProjects}
            selectedUsers={selectedUsers}
            clients={clients}
            projects={Array.from(projectGroups.values()).flatMap((group) => group.projects)}
            people={people}
            onChange={change}
          />
          <HiddenReviewed hidden={hiddenReviewed} onShow={() => change({ showReviewed: true })} />
        </>
      }
    >
      <DateFilterInput
        id="start_date"
        label="Start Date"
        day={filters.useStartDate ? filters.startDate : undefined}
        onEnter={(startDate) => change({ startDate, useStartDate: true, anytime: false })}
        onClear={() => change({ startDate: '', useStartDate: false })}
      />
      <DateFilterInput
        id="end_date"
        label="End Date"
        day={filters.useEndDate ? filters.endDate : undefined}
        onEnter={(endDate) => change({ endDate, useEndDate: true, anytime: false })}
        onClear={() => change({ endDate: '', useEndDate: false })}
      />
      <PeriodChoice isAnytime={filters.anytime} onChange={change} offersYesterday={isReviewPage}>
        <FilterCheckbox
          id="check_show_invoiced"
          label="Show Invoiced"
          isChecked={filters.showInvoiced}
          onChange={(showInvoiced) => change({ showInvoiced })}
        />
        <FilterCheckbox
          id="check_show_reviewed"
          label="Show Reviewed"
          isChecked={filters.showReviewed}
          onChange={(showReviewed) => change({ showReviewed })}
        />
      </PeriodChoice>
      <ReportingZone />
    </ReportFilterFrame>
  );
}
