import type { ReportPeriod } from './reportPeriods.ts';

/** What every report of tracked time can be narrowed down by. Ids are kept as text, as the address gives them. */
export interface TimeFilters extends ReportPeriod {
  /** `ALL` stands for every client or project. */
  readonly selectedClients: readonly string[];
  readonly selectedProjects: readonly string[];
  /** The chosen ones are left out instead. */
  readonly notClient: boolean;
  readonly notProject: boolean;
  /** Only the active ones are offered. */
  readonly isActiveClient: boolean;
  readonly isActiveProject: boolean;
}

/** What the person has set in the filter panel of a report of everybody's time. */
export interface ReportFilters extends TimeFilters {
  readonly selectedUsers: readonly string[];
  readonly notUser: boolean;
  readonly isActiveUser: boolean;
  readonly showInvoiced: boolean;
  readonly showReviewed: boolean;
}
