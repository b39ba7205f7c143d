import { useMemo } from 'react';
import type { Client } from '#core/records/client.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ClientMark } from '../clients/ClientMark.tsx';
import { UserAvatar } from '../people/UserAvatar.tsx';
import { ProjectLine } from '../projects/ProjectLine.tsx';
import { ChoiceColumn } from './ChoiceColumn.tsx';
import { CopyLinkButton } from './CopyLinkButton.tsx';
import { DateFilterInput } from './DateFilterInput.tsx';
import { FilterCheckbox } from './FilterCheckbox.tsx';
import { groupReportProjects } from './groupReportProjects.ts';
import { ANYTIME, monthPeriod, yesterdayPeriod } from './reportPeriods.ts';
import { SelectedFilterChips } from './SelectedFilterChips.tsx';
import { type ReportFilterOwner, useReportFilters } from './useReportFilters.ts';

interface ReportFilterPanelProps extends ReportFilterOwner {
  /** The page where tracked time is reviewed, not the one where it is invoiced. */
  readonly isReviewPage?: boolean;
}

/** Chooses what a report of tracked time covers. */
export function ReportFilterPanel({ isReviewPage = false, ...owner }: ReportFilterPanelProps) {
  const { clients, projects, company_users: people } = useAppContext().state;
  const { filters, change } = useReportFilters(isReviewPage ? 'timer-review' : 'invoiceable', owner);
  const { selectedClients, selectedProjects, selectedUsers, isActiveClient, isActiveProject, isActiveUser } = filters;

  const clientGroups = useMemo(() => {
    const isOffered = ({ status, parent_client_id, billable_client_id }: Client) =>
      (!isActiveClient || status === 'new' || status === 'active') && !(parent_client_id && billable_client_id);
    return [{ key: 'clients', options: clients.filter(isOffered) }];
  }, [clients, isActiveClient]);

  const projectGroups = useMemo(() => {
    const groups = groupReportProjects({ selectedClients, isActiveClient, isActiveProject }, clients, projects);
    return Array.from(groups, ([key, { client_name, client_color, projects: options }]) => ({
      key,
      title: (
        <span className="flex items-center gap-1.5 font-semibold">
          <ClientMark color={client_color} />
          <span className="truncate">{client_name}</span>
        </span>
      ),
      options: options.map((project) => (project.client_color ? project : { ...project, client_color })),
    }));
  }, [selectedClients, isActiveClient, isActiveProject, clients, projects]);

  const peopleGroups = useMemo(() => {
    const options = people.filter(
      ({ user_role, status }) => user_role !== 'guest_user' && (!isActiveUser || status === 'active'),
    );
    return [{ key: 'people', options }];
  }, [people, isActiveUser]);

  return (
    <section aria-labelledby="report_title" className="flex flex-col gap-4">
      <header className="flex items-center justify-between gap-3">
        <h1 id="report_title" className="text-20 font-semibold">
          {isReviewPage ? 'Review Timers' : 'Invoiceable Report'}
        </h1>
        <CopyLinkButton />
      </header>

      <div className="tlm-card tlm-scrollbar flex snap-x divide-x divide-line overflow-x-auto">
        <ChoiceColumn
          kind="client"
          title="Clients"
          groups={clientGroups}
          chosen={selectedClients}
          onChoose={(ids) => change({ selectedClients: ids })}
          isExcluding={filters.notClient}
          onExclude={(notClient) => change({ notClient })}
          isActiveOnly={isActiveClient}
          onActiveOnly={(isActive) => change({ isActiveClient: isActive })}
        >
          {({ name, color }) => (
            <>
              <ClientMark color={color} />
              <span className="truncate">{name}</span>
            </>
          )}
        </ChoiceColumn>
        <ChoiceColumn
          key={selectedClients.join()} // other projects: the list begins at its top again
          kind="project"
          title="Projects"
          groups={projectGroups}
          chosen={selectedProjects}
          onChoose={(ids) => change({ selectedProjects: ids })}
          isExcluding={filters.notProject}
          onExclude={(notProject) => change({ notProject })}
          isActiveOnly={isActiveProject}
          onActiveOnly={(isActive) => change({ isActiveProject: isActive })}
        >
          {(project) => <ProjectLine project={project} />}
        </ChoiceColumn>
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
      </div>

      <SelectedFilterChips
        selectedClients={selectedClients}
        selectedProjects={selectedProjects}
        selectedUsers={selectedUsers}
        clients={clients}
        projects={projectGroups.flatMap(({ options }) => options)}
        people={people}
        onChange={change}
      />

      <div className="flex flex-wrap items-end gap-x-4 gap-y-3">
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
        <div className="flex items-center gap-2">
          <button type="button" className="tlm-btn btn-secondary" onClick={() => change(monthPeriod(1))}>
            Last Month
          </button>
          <button type="button" className="tlm-btn btn-secondary" onClick={() => change(monthPeriod())}>
            This Month
          </button>
          {isReviewPage && (
            <button type="button" className="tlm-btn btn-secondary" onClick={() => change(yesterdayPeriod())}>
              Yesterday
            </button>
          )}
        </div>
        <div className="flex min-h-8 flex-wrap items-center gap-x-3 gap-y-2 sm:gap-x-4">
          <FilterCheckbox
            id="check_anytime"
            label="Anytime"
            isChecked={filters.anytime}
            onChange={(isOn) => change(isOn ? ANYTIME : monthPeriod())}
          />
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
        </div>
      </div>
    </section>
  );
}
