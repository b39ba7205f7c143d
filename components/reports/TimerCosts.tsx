import type { Timer } from '#core/records/timer.ts';
import { Money } from '../presentation/Money.tsx';
import { costAtRate } from './costAtRate.ts';

/** What the client pays for a timer, and below it what the person gets. */
export function TimerCosts({ timer }: { readonly timer: Timer }) {
  const clientRate = timer.client_rate ?? 0;
  const userRate = timer.user_rate ?? timer.user.default_user_rate ?? 0;
  return (
    <>
      <Money
        amount={costAtRate(timer.invoice_time, clientRate)}
        rate={clientRate}
        kind="clientRate"
        format="plain"
        className={clientRate > 0 ? 'text-success-ink' : 'text-danger-ink'}
      />
      <small className={userRate * timer.duration > 0 ? '' : 'text-danger-ink'}>
        <Money amount={costAtRate(timer.invoice_time, userRate)} rate={userRate} kind="workerRate" format="plain" />
      </small>
    </>
  );
}
