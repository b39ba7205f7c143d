/*
 * Counts on request how many company vaults the person can open, for the component that uses the
 * hook. A check first takes away the last summary and the results of a finished run, so that old
 * figures don't stand beside new ones; after a failure the summary stays away.
 */
import { useState } from 'react';
import { explained } from '#core/api/explained.ts';
import { getProjectVaults } from '#core/services/vault.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { companyVaults } from './companyVaults.ts';
import { vaultRun } from './vaultRun.ts';

/** How many vaults of the company somebody can open, and how many not yet. */
interface Summary {
  readonly open: number;
  readonly closed: number;
}

export function useVaultStatus() {
  const [summary, setSummary] = useState<Summary>();
  const [isChecking, setIsChecking] = useState(false);

  async function check(): Promise<void> {
    setIsChecking(true);
    setSummary(undefined);
    vaultRun.forget();
    const answer = await getProjectVaults();
    setIsChecking(false);
    if (!answer.success)
      return toastFailure(explained({ ...answer, message: answer.error }), 'Failed to check vault status');
    const vaults = companyVaults(answer.data);
    // Of five vaults with access to two, open is 2 and closed 3.
    const open = vaults.filter(({ has_access }) => has_access).length;
    setSummary({ open, closed: vaults.length - open });
  }

  return { summary, isChecking, check: () => void check() };
}
