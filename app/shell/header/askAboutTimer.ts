import { ownRunningTimer } from '#components/timers/ownRunningTimer.ts';
import { pendingStops } from '#components/timers/stop/pendingStops.ts';
import { timerSubject } from '#components/timers/timerSubject.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { sameId } from '#core/lib/sameId.ts';
import { within } from '#core/lib/within.ts';
import type { Company } from '#core/records/company.ts';
import { sendUnsentTexts } from '#core/session/sendUnsentTexts.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { loadTimers } from '#core/store/loadTimers.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';

const PATIENCE_MS = 5000;

/**
 * For a change to another company, or a sign-out: a timer runs on where nobody sees it, not even in the tray. Resolves to
 * whether the person goes on.
 */
export async function askAboutTimer(next: Company['id'] | 'sign-out', store: AppStore): Promise<boolean> {
  if (store.now().isTimersInitialLoading) await loadTimers(store);
  await within(
    PATIENCE_MS,
    inTurn('timers', async () => {}),
  ); // a start may still be on its way
  const { userData, my_companies } = store.now();
  const me = userData?.companyUser;
  if (sameId(next, me?.company_id)) return true; // a tab may still show the company they go back to
  const findRunning = () => ownRunningTimer(store.now().timers, me?.id);
  let running = findRunning();
  if (running && pendingStops.of(running)) {
    await sendUnsentTexts(); // and the stop with them
    running = findRunning();
  }
  if (!running) return true;
  const isSignOut = next === 'sign-out';
  const step = isSignOut ? 'Sign out' : 'Change company';
  const subject = timerSubject(running);
  if (pendingStops.of(running)) {
    return confirmed({
      title: `${step} before your timer has stopped?`,
      message: `The server doesn't have your stop${subject ? ` of “${subject}”` : ''} yet. It waits on this machine until you are back, with the time of your click.`,
      confirmLabel: step,
      danger: false,
    });
  }
  if (userData?.is_impersonated) return true; // an operator, who leaves somebody at work
  const company = my_companies.find(({ id }) => sameId(id, me?.company_id))?.name ?? 'this company';
  return confirmed({
    title: `${step} while your timer runs?`,
    message: `${subject ? `“${subject}”` : 'It'} runs on${isSignOut ? ' until you stop it' : `, but only ${company} shows it`}.`,
    confirmLabel: step,
    danger: false,
  });
}
