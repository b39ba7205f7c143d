import type { CompanyRole } from '../records/person.ts';

type Role = Exclude<CompanyRole, 'worker'>;

export interface NavEntry {
  readonly link: string;
  readonly title: string;
  readonly roles: readonly Role[];
  /** "top": directly in the bar. */
  readonly group: 'top' | 'finances' | 'company';
  /** Where the button of its group leads. */
  readonly isGroupDefault?: true;
}

/** Who sees which page. Titles of two words that stand in the bar never wrap. */
export const NAV_MENU: readonly NavEntry[] = [
  { link: '/home', title: 'Home', roles: ['admin'], group: 'top' },
  { link: '/my-tasks', title: 'My\u00a0Tasks', roles: ['admin', 'user', 'guest_user'], group: 'top' },
  { link: '/job-board', title: 'Job\u00a0Board', roles: ['admin', 'user'], group: 'top' },
  { link: '/user-tasks', title: 'Standup', roles: ['admin'], group: 'top' },
  { link: '/needs-review', title: 'Needs\u00a0Review', roles: ['admin'], group: 'top' },
  { link: '/projects', title: 'Projects', roles: ['admin', 'user', 'guest_user'], group: 'top' },
  { link: '/finances', title: 'Finances', roles: ['admin'], group: 'finances', isGroupDefault: true },
  { link: '/invoices', title: 'Invoices', roles: ['admin'], group: 'finances' },
  { link: '/invoiceable', title: 'Invoiceable', roles: ['admin'], group: 'finances' },
  { link: '/contracts', title: 'Contracts', roles: ['admin'], group: 'finances' },
  { link: '/expenses', title: 'Expenses', roles: ['admin'], group: 'finances' },
  { link: '/profitability', title: 'Profitability', roles: ['admin'], group: 'finances' },
  { link: '/worker-payouts', title: 'Worker Payouts', roles: ['admin'], group: 'finances' },
  { link: '/payable', title: 'Payable', roles: ['admin'], group: 'finances' },
  { link: '/daily-report', title: 'Daily Report', roles: ['admin', 'user'], group: 'finances' },
  { link: '/days', title: 'Days', roles: ['admin'], group: 'finances' },
  { link: '/timer-review', title: 'Review Timers', roles: ['admin'], group: 'finances' },
  { link: '/offerings', title: 'Offerings', roles: ['admin'], group: 'company' },
  { link: '/crm', title: 'CRM', roles: ['admin'], group: 'company' },
  { link: '/clients', title: 'Clients', roles: ['admin'], group: 'company', isGroupDefault: true },
  { link: '/users', title: 'Users', roles: ['admin'], group: 'company' },
];

export interface NavGroup {
  readonly group: Exclude<NavEntry['group'], 'top'>;
  readonly title: string;
  readonly roles: readonly Role[];
}

export const NAV_MENU_GROUPS: readonly NavGroup[] = [
  { group: 'finances', title: 'Finances', roles: ['admin'] },
  { group: 'company', title: 'Company', roles: ['admin'] },
];
