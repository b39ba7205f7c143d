import { useEffect, useEffectEvent } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { whenIdle } from '#core/lib/whenIdle.ts';
import { getMyCompanies } from '#core/services/companies.ts';
import { readSession } from '#core/session/session.ts';
import { takeOverMembership } from '#core/session/takeOverMembership.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** Loads the companies of whoever is signed in, and finds the one that the server works in. */
export function useCompanies(): void {
  const { setItem, setItemFn } = useAppContext();
  const userId = useSelect('userData', (session) => session?.user_id);
  const { data } = useRequest(`user ${userId}`, async (signal) => {
    await whenIdle(); // the page comes first
    return getMyCompanies(signal);
  });

  const take = useEffectEvent(async (answer: NonNullable<typeof data>) => {
    const companies = (answer.companies ?? []).toSorted((a, b) => a.id - b.id);
    const current = companies.find(({ id }) => sameId(id, answer.current_company_id)) ?? companies[0];
    setItem('my_companies', companies);
    setItemFn('selected_company', (selected) => selected ?? current);

    // The person has changed companies in another browser, so the stored membership is outdated.
    if (!current || sameId(current.id, readSession()?.companyUser?.company_id)) return;
    if (!(await takeOverMembership())) return;
    setItem('userData', readSession());
    unsentTexts.readAgain();
  });
  useEffect(() => {
    if (data) void take(data);
  }, [data]);
}
