import { ownRunningTimer } from '#components/timers/ownRunningTimer.ts';
import { timerSubject } from '#components/timers/timerSubject.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Company } from '#core/records/company.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { loadTimers } from '#core/store/loadTimers.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';

/**
 * For a change of company: a timer runs on where nobody sees it, neither in the other company nor in the tray. Resolves to
 * whether the person goes on.
 */
export async function askAboutTimer(nextId: Company['id'], store: AppStore): Promise<boolean> {
  if (store.now().isTimersInitialLoading) await loadTimers(store);
  const { timers, userData, my_companies } = store.now();
  const me = userData?.companyUser;
  const running = ownRunningTimer(timers, me?.id);
  if (!running || sameId(nextId, me?.company_id)) return true; // a tab may still show the company they go back to
  const subject = timerSubject(running);
  const company = my_companies.find(({ id }) => sameId(id, me?.company_id))?.name ?? 'this company';
  return confirmed({
    title: 'Change company while your timer runs?',
    message: `${subject ? `“${subject}”` : 'It'} runs on, but only ${company} shows it.`,
    confirmLabel: 'Change company',
    danger: false,
  });
}
