/*
 * Holds the hints about the product as plain, read-only data: a wording, a lasting id and the
 * conditions under which it suits somebody. Nothing is filtered here, so whoever shows a tip has
 * to compare `adminOnly` and `feature` with the person and the company.
 */
import type { CompanyFeature } from '#core/records/company.ts';

export interface ProjectTip {
  /** Remembered once the tip is dismissed. */
  readonly id: string;
  readonly text: string;
  /** For those alone who run the company. */
  readonly adminOnly?: boolean;
  /** What the company must have switched on for it, or, of a tip that says how, still off. */
  readonly feature?: CompanyFeature;
  /**
   * Turns the condition of `feature` round. The vault tip lacks it and is meant for companies that
   * have the vault; the job board tip sets it and is meant for those whose job board is still off.
   */
  readonly isForSwitchingOn?: boolean;
}

/**
 * An id has to be unique and stay as it is when the text is reworded: under a new one, a tip that
 * was dismissed would count as unseen.
 */
export const PROJECT_TIPS: readonly ProjectTip[] = [
  {
    id: 'contracts-6-types',
    adminOnly: true,
    text: 'Contracts come in 6 flavors — hourly, fixed-price, retainer, milestone, weekly cap, and at-cost. Open a project and pick the one that matches the deal.',
  },
  {
    id: 'vault-stop-emailing',
    feature: 'vault',
    text: 'Stop emailing passwords. The Vault stores credentials end-to-end encrypted, shared with the right teammates only.',
  },
  {
    id: 'job-board-internal-upwork',
    adminOnly: true,
    feature: 'job-board',
    isForSwitchingOn: true,
    text: 'The Job Board lets your team claim work themselves. Like an internal Upwork. Settings → Company to turn it on.',
  },
  {
    id: 'finances-live-not-after-invoice',
    adminOnly: true,
    text: 'Every project tracks profit live, not after invoice. /finances → "How am I doing this month?" tells you where you really are.',
  },
  {
    id: 'quickbooks-two-clicks',
    adminOnly: true,
    text: 'Connect QuickBooks Online in two clicks. Send invoices over, pull payment status back. End the double entry.',
  },
  {
    id: 'commitments-handshake',
    feature: 'commitments',
    text: "In chat, react 🤝 to someone's message to capture a commitment. Both sides confirm inline; no separate workflow.",
  },
  {
    id: 'default-contract-per-project',
    adminOnly: true,
    text: 'Set a default contract per project so new timers pick the right rate automatically. Project → Contracts tab.',
  },
  {
    id: 'project-integrations-replace-helpdesk',
    adminOnly: true,
    text: 'Skip the separate helpdesk. Project Integrations turn webhooks, WordPress, Zapier, web forms, and email-in into tasks. Project → Integrations tab.',
  },
];
