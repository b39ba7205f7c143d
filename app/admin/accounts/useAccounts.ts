import { useMemo, useRef, useState } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { Account } from '#core/records/company.ts';
import { loadAllAccounts, updateCompanyStatus } from '#core/services/companies.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { type LoadState, useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { type AccountRow, toAccountRow } from './accountRow.ts';

interface Accounts extends LoadState<readonly AccountRow[]> {
  /** Lets a company in or shuts it out, which is asked about first. One at a time: others wait for the answer. */
  readonly toggle: (account: AccountRow) => void;
}

/** All companies of the deployment. */
export function useAccounts(): Accounts {
  const { data, change, ...request } = useRequest('accounts', loadAllAccounts);
  const ownId = useSelect('userData', (session) => session?.companyUser.company_id);
  const [busyId, setBusyId] = useState<Account['company_id']>();
  const isChanging = useRef(false);

  const toggle = useSteadyCallback(async ({ id, name, status }: AccountRow) => {
    const isActive = status === 1;
    if (isChanging.current || (isActive && !(await confirmShutOut(name))) || isChanging.current) return;
    isChanging.current = true;
    setBusyId(id);
    const company_status = isActive ? 0 : 1;
    const answer = await updateCompanyStatus(id, company_status);
    const isDone = answer.success || (isUnanswered(answer) && (await hasStatus(id, company_status)));
    isChanging.current = false;
    setBusyId(undefined);
    if (!isDone) {
      return toastFailure(answer, `${name} couldn't be ${isActive ? 'deactivated' : 'activated'}. Try again.`);
    }
    change((now) => ({
      ...now,
      accounts: now.accounts.map((account) => (account.company_id === id ? { ...account, company_status } : account)),
    }));
  });

  const accounts = data?.accounts;
  const rows = useMemo(
    () => accounts?.map((account) => toAccountRow(account, ownId, busyId)),
    [accounts, ownId, busyId],
  );
  return { ...request, data: rows, toggle: (account) => void toggle(account) };
}

async function hasStatus(id: Account['company_id'], status: Account['company_status']): Promise<boolean> {
  const now = await loadAllAccounts();
  return now.success && now.accounts.some((one) => one.company_id === id && one.company_status === status);
}

const confirmShutOut = (company: string) =>
  confirmed({
    title: `Deactivate ${company}?`,
    message:
      'All its people are signed out at once, and their timers stop. Nothing is deleted: you can activate it again.',
    confirmLabel: 'Deactivate',
  });
