/*
 * Lists the features that a company can switch, and tells from its settings whether one is on.
 * Each entry ties a route to the setting that decides about it and to a default, which counts
 * until that setting has a value. A new feature needs an entry here with both.
 */
import type { CompanyFeature, CompanySettings } from '../records/company.ts';

interface Feature {
  readonly route: CompanyFeature;
  /** The setting that switches it. */
  readonly key: keyof CompanySettings;
  /** Whether it is on while nobody has decided. */
  readonly isOnAtFirst: boolean;
  readonly label: string;
  readonly description: string;
}

/** What a company can switch on and off. */
export const COMPANY_FEATURES: readonly Feature[] = [
  {
    route: 'job-board',
    key: 'job_board_enabled',
    isOnAtFirst: true,
    label: 'Job Board',
    description:
      'The Job Board shows unassigned tasks from your projects, allowing team members to pick up available work.',
  },
  {
    route: 'commitments',
    key: 'commitments_enabled',
    isOnAtFirst: false,
    label: 'Commitments',
    description:
      'Team members can create daily commitments (promises to complete specific work). Shows a "Commits" tab in the sidebar.',
  },
  {
    route: 'vault',
    key: 'vault_enabled',
    isOnAtFirst: true,
    label: 'Vault',
    description: 'Securely store and manage passwords, credentials, and sensitive information across projects.',
  },
  {
    route: 'crm',
    key: 'crm_enabled',
    isOnAtFirst: false,
    label: 'CRM',
    description:
      'Track leads from first contact through to becoming a client, with call activity and scheduled follow-ups. Leads are kept separate from your clients until they convert.',
  },
];

/**
 * Only null and undefined fall back to the default, so a stored false stays off. With nothing
 * stored, the vault is on and commitments are off.
 */
export const isFeatureOn = (settings: CompanySettings, { key, isOnAtFirst }: Pick<Feature, 'key' | 'isOnAtFirst'>) =>
  Boolean(settings[key] ?? isOnAtFirst);
