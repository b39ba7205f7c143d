import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { toastError } from '#core/feedback/toasts.tsx';
import type { Client } from '#core/records/client.ts';
import { loadClients } from '#core/services/clients.ts';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { UserAvatar } from '../people/UserAvatar.tsx';
import { ProjectLine } from '../projects/ProjectLine.tsx';
import { ChoiceColumn } from './ChoiceColumn.tsx';
import { ClientSquare } from './ClientSquare.tsx';
import { CopyLinkButton } from './CopyLinkButton.tsx';
import { DateFilterInput } from './DateFilterInput.tsx';
import { FilterCheckbox } from './FilterCheckbox.tsx';
import { groupProjects } from './groupProjects.ts';
import type { ReportFilters } from './reportFilters.ts';
import { reportFiltersToQuery, saveReportFilters, writeReportFiltersToUrl } from './reportFilterStore.ts';
import { ANYTIME, monthPeriod, yesterdayPeriod } from './reportPeriods.ts';
import { SelectedFilterChips } from './SelectedFilterChips.tsx';
import { startFilters } from './startFilters.ts';
import { toReportQuery } from './toReportQuery.ts';

interface ReportFilterPanelProps {
  /** Told what to ask the server for: at first, and after every change. */
  readonly onChangeFilter: (filter: InvoiceableFilter) => void;
  /** The page owns these two, and starts them with `getInitialClientProjectFilters`. */
  readonly selectedClients: readonly string[];
  readonly selectedProjects: readonly string[];
  readonly setSelectedClients: (ids: readonly string[]) => void;
  readonly setSelectedProjects: (ids: readonly string[]) => void;
  readonly isReviewPage?: boolean;
}

/** Chooses what a report of tracked time covers. The tab and the page's address keep the choice. */
export function ReportFilterPanel({
  onChangeFilter,
  selectedClients,
  selectedProjects,
  setSelectedClients,
  setSelectedProjects,
  isReviewPage = false,
}: ReportFilterPanelProps) {
  const page = isReviewPage ? 'timer-review' : 'invoiceable';
  const { state, setItem } = useAppContext();
  const { clients, projects, company_users: people } = state;
  const [start] = useState(() => startFilters(page));
  const [own, setOwn] = useState(start);
  const filters: ReportFilters = { ...own, selectedClients, selectedProjects };
  const { isActiveClient, isActiveProject, isActiveUser } = own;

  const change = (changes: Partial<ReportFilters>) => {
    if (changes.selectedClients) setSelectedClients(changes.selectedClients);
    if (changes.selectedProjects) setSelectedProjects(changes.selectedProjects);
    setOwn((now) => ({ ...now, ...changes }));
  };

  useEffect(() => {
    void loadClients().then((answer) => {
      if (answer.success) setItem('clients', answer.clients.toSorted(byName));
    });
  }, [setItem]);

  const restoreChoices = useEffectEvent(() => {
    if (selectedClients.length === 0 && start.selectedClients.length > 0) setSelectedClients(start.selectedClients);
    if (selectedProjects.length === 0 && start.selectedProjects.length > 0) setSelectedProjects(start.selectedProjects);
  });
  const hasClients = clients.length > 0;
  useEffect(() => {
    if (hasClients) restoreChoices();
  }, [hasClients]);

  const query = toReportQuery(filters, clients);
  const apply = useEffectEvent(() => {
    const missing = query.start === '' ? 'Start' : query.end === '' && 'End';
    if (missing) return toastError(`${missing} Date is invalid.`);
    onChangeFilter(query);
    saveReportFilters(page, filters);
    writeReportFiltersToUrl(reportFiltersToQuery(filters));
  });
  // In which order the clients are listed makes no other report.
  const wanted = JSON.stringify({ ...query, client: query.client?.toSorted() });
  useEffect(() => apply(), [wanted]);

  const clientGroups = useMemo(() => {
    const isOffered = ({ status, parent_client_id, billable_client_id }: Client) =>
      (!isActiveClient || status === 'new' || status === 'active') && !(parent_client_id && billable_client_id);
    return [{ key: 'clients', options: clients.filter(isOffered) }];
  }, [clients, isActiveClient]);

  const projectGroups = useMemo(() => {
    const groups = groupProjects({ selectedClients, isActiveClient, isActiveProject }, clients, projects);
    return Array.from(groups, ([key, { client_name, client_color, projects: options }]) => ({
      key,
      title: (
        <>
          <ClientSquare color={client_color} /> {client_name}
        </>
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
          isExcluding={own.notClient}
          onExclude={(notClient) => change({ notClient })}
          isActiveOnly={isActiveClient}
          onActiveOnly={(isActive) => change({ isActiveClient: isActive })}
        >
          {({ name, color }) => (
            <>
              <ClientSquare color={color} />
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
          isExcluding={own.notProject}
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
          chosen={own.selectedUsers}
          onChoose={(ids) => change({ selectedUsers: ids })}
          isExcluding={own.notUser}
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
        selectedUsers={own.selectedUsers}
        clients={clients}
        projects={projectGroups.flatMap(({ options }) => options)}
        people={people}
        onChange={change}
      />

      <div className="flex flex-wrap items-end gap-x-4 gap-y-3">
        <DateFilterInput
          id="start_date"
          label="Start Date"
          day={own.useStartDate ? own.startDate : ''}
          onEnter={(startDate) => change({ startDate, useStartDate: true, anytime: false })}
          onClear={() => change({ startDate: '', useStartDate: false })}
        />
        <DateFilterInput
          id="end_date"
          label="End Date"
          day={own.useEndDate ? own.endDate : ''}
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
        <div className="flex h-8 items-center gap-4">
          <FilterCheckbox
            id="check_anytime"
            label="Anytime"
            isChecked={own.anytime}
            onChange={(isOn) => change(isOn ? ANYTIME : monthPeriod())}
          />
          <FilterCheckbox
            id="check_show_invoiced"
            label="Show Invoiced"
            isChecked={own.showInvoiced}
            onChange={(showInvoiced) => change({ showInvoiced })}
          />
          <FilterCheckbox
            id="check_show_reviewed"
            label="Show Reviewed"
            isChecked={own.showReviewed}
            onChange={(showReviewed) => change({ showReviewed })}
          />
        </div>
      </div>
    </section>
  );
}

function byName(one: Client, other: Client): number {
  return (one.name ?? '').localeCompare(other.name ?? '');
}
