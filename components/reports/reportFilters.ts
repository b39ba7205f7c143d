import type { ReportPeriod } from './reportPeriods.ts';

/** What the person has set in the filter panel of a report. Ids are kept as text, as the address gives them. */
export interface ReportFilters extends ReportPeriod {
  /** `ALL` stands for every client, project or person. */
  readonly selectedClients: readonly string[];
  readonly selectedProjects: readonly string[];
  readonly selectedUsers: readonly string[];
  /** The chosen ones are left out instead. */
  readonly notClient: boolean;
  readonly notProject: boolean;
  readonly notUser: boolean;
  /** Only the active ones are offered. */
  readonly isActiveClient: boolean;
  readonly isActiveProject: boolean;
  readonly isActiveUser: boolean;
  readonly showInvoiced: boolean;
  readonly showReviewed: boolean;
}
