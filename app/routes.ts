/*
 * Ties each path of the web client to the module of its page. The home page is imported with this
 * table; the others come through a dynamic import, which starts only when their load is called.
 * routeAt looks a path up here, first by plain comparison and then with the router's matching, and
 * falls back on the "*" entry. The flags on an entry say who may open the page and whether the
 * frame surrounds it.
 */
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { Load } from '#ui/loading/onDemand.tsx';
import * as home from './home/page.tsx';

/**
 * Both flags are optional, and leaving one out means no: such a page is for people who are signed
 * in and stands inside the frame. The table is flat, so an entry takes no flags from another whose
 * path it continues.
 */
export interface AppRoute {
  /**
   * A React Router pattern: ":id" stands for one segment, and "?" makes a segment optional. An
   * address such as /invoice/12 differs from "/invoice/:number" as a string, so routeAt finds it
   * only through matchRoutes. The router ranks patterns by how specific they are, so "*" does not
   * swallow the entries after it. Of two entries with the same path, the plain comparison takes
   * the first.
   */
  readonly path: string;
  /**
   * A function, not a promise, so that building the table fetches no page. It resolves to a module
   * whose default export is the component.
   */
  readonly load: Load;
  /** Open to visitors who are not signed in. */
  readonly isPublic?: boolean;
  /** A document in a window of its own, without the frame around it. Nobody is led back to it later. */
  readonly isBare?: boolean;
}

/**
 * Shared by /whats-new and /releases, so the two addresses cannot come to show different pages.
 * Like the other imports here it names its module in a literal, from which the bundler can split
 * the page into a chunk of its own.
 */
const whatsNew: Load = () => loadOnDemand(() => import('./whats-new/page.tsx'));

/** Every page of the web client. "/" has none: it leads each person to the start of their day. */
export const routes: readonly AppRoute[] = [
  // Bundled with the frame: the desktop's window opens here.
  { path: '/home', load: async () => home },
  { path: '/projects', load: () => loadOnDemand(() => import('./projects/page.tsx')) },
  { path: '/my-tasks', load: () => loadOnDemand(() => import('./my-tasks/page.tsx')) },
  { path: '/user-tasks', load: () => loadOnDemand(() => import('./user-tasks/page.tsx')) },
  { path: '/job-board', load: () => loadOnDemand(() => import('./job-board/page.tsx')) },
  { path: '/needs-review', load: () => loadOnDemand(() => import('./needs-review/page.tsx')) },
  { path: '/daily-report', load: () => loadOnDemand(() => import('./daily-report/page.tsx')) },
  { path: '/days', load: () => loadOnDemand(() => import('./days/page.tsx')) },
  { path: '/timer-review', load: () => loadOnDemand(() => import('./timer-review/page.tsx')) },
  { path: '/contracts', load: () => loadOnDemand(() => import('./contracts/page.tsx')) },
  { path: '/contracts-demo', load: () => loadOnDemand(() => import('./contracts-demo/page.tsx')) },
  { path: '/offerings', load: () => loadOnDemand(() => import('./offerings/page.tsx')) },
  { path: '/invoiceable', load: () => loadOnDemand(() => import('./invoiceable/page.tsx')) },
  { path: '/invoices', load: () => loadOnDemand(() => import('./invoices/page.tsx')) },
  { path: '/invoice/:number', load: () => loadOnDemand(() => import('./invoice/page.tsx')), isBare: true },
  { path: '/expenses', load: () => loadOnDemand(() => import('./expenses/page.tsx')) },
  { path: '/finances', load: () => loadOnDemand(() => import('./finances/page.tsx')) },
  { path: '/clients', load: () => loadOnDemand(() => import('./clients/page.tsx')) },
  { path: '/clients/pipeline', load: () => loadOnDemand(() => import('./clients/pipeline/page.tsx')) },
  { path: '/crm', load: () => loadOnDemand(() => import('./crm/page.tsx')) },
  { path: '/payable', load: () => loadOnDemand(() => import('./payable/page.tsx')) },
  { path: '/profitability', load: () => loadOnDemand(() => import('./profitability/page.tsx')) },
  { path: '/worker-payouts', load: () => loadOnDemand(() => import('./worker-payouts/page.tsx')) },
  { path: '/git-integration', load: () => loadOnDemand(() => import('./git-integration/page.tsx')) },
  { path: '/setup', load: () => loadOnDemand(() => import('./setup/page.tsx')) },
  { path: '/settings', load: () => loadOnDemand(() => import('./settings/page.tsx')) },
  { path: '/profile', load: () => loadOnDemand(() => import('./profile/page.tsx')) },
  { path: '/users', load: () => loadOnDemand(() => import('./users/page.tsx')) },
  { path: '/admin', load: () => loadOnDemand(() => import('./admin/page.tsx')) },
  { path: '/admin/accounts/:id', load: () => loadOnDemand(() => import('./admin/account/page.tsx')) },
  { path: '/vault', load: () => loadOnDemand(() => import('./vault/page.tsx')) },
  { path: '/share/task/:taskId', load: () => loadOnDemand(() => import('./share/page.tsx')) },
  { path: '/whats-new', load: whatsNew },
  { path: '/releases', load: whatsNew },
  { path: '/cli', load: () => loadOnDemand(() => import('./cli/page.tsx')) },
  { path: '/superadmin/changelog', load: () => loadOnDemand(() => import('./changelog-moderation/page.tsx')) },
  { path: '/superadmin/crash-log', load: () => loadOnDemand(() => import('./crash-log/page.tsx')) },
  { path: '/superadmin/support-logs', load: () => loadOnDemand(() => import('./support-logs/page.tsx')) },
  { path: '/superadmin/usage', load: () => loadOnDemand(() => import('./usage/page.tsx')) },
  { path: '/superadmin/inbound-mail', load: () => loadOnDemand(() => import('./inbound-mail/page.tsx')) },
  { path: '/welcome', load: () => loadOnDemand(() => import('./welcome/page.tsx')) },
  { path: '/403', load: () => loadOnDemand(() => import('./forbidden/page.tsx')) },
  { path: '*', load: () => loadOnDemand(() => import('./notFound/page.tsx')) },

  { path: '/login', load: () => loadOnDemand(() => import('./login/page.tsx')), isPublic: true },
  {
    path: '/google-auth-success',
    // A plain path without parameters, so routeAt finds it by comparison and the router's matching
    // is not needed.
    load: () => loadOnDemand(() => import('./google-auth-success/page.tsx')),
    isPublic: true,
  },
  { path: '/cli-login', load: () => loadOnDemand(() => import('./cli-login/page.tsx')), isPublic: true },
  { path: '/register', load: () => loadOnDemand(() => import('./register/page.tsx')), isPublic: true },
  {
    path: '/register-company-name',
    // "/register" does not catch this address: paths are compared whole, and the router matches by
    // segment, not by leading letters.
    load: () => loadOnDemand(() => import('./register-company-name/page.tsx')),
    isPublic: true,
  },
  { path: '/forgot-password', load: () => loadOnDemand(() => import('./forgot-password/page.tsx')), isPublic: true },
  {
    path: '/reset-password/:token',
    // The page reads the token with a useMatch on this same pattern. Change the path in both
    // places, or the page finds no token.
    load: () => loadOnDemand(() => import('./reset-password/page.tsx')),
    isPublic: true,
  },
  { path: '/accept-invite', load: () => loadOnDemand(() => import('./accept-invite/page.tsx')), isPublic: true },
  {
    path: '/accept-guest-invite',
    // Has a module of its own and does not share the one of /accept-invite, so a change to one
    // page leaves the other as it is.
    load: () => loadOnDemand(() => import('./accept-guest-invite/page.tsx')),
    isPublic: true,
  },
  { path: '/claim/:token', load: () => loadOnDemand(() => import('./claim/page.tsx')), isPublic: true },
  {
    path: '/clients/invoices/:token',
    // The one entry that is both public and bare. "/clients" does not match its three segments,
    // and "/clients/pipeline" does not either, so neither of those pages, which need signing in,
    // can answer for it.
    load: () => loadOnDemand(() => import('./shared-invoice/page.tsx')),
    isPublic: true,
    isBare: true,
  },

  // For development and browser tests; no part of a production build.
  ...(import.meta.env.MODE === 'production'
    ? []
    : [{ path: '/gallery/:section?', load: () => loadOnDemand(() => import('./gallery/page.tsx')), isPublic: true }]),
];
