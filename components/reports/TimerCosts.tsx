import { workerRate } from '#core/lib/workerRate.ts';
import type { Timer } from '#core/records/timer.ts';
import { Money } from '../presentation/Money.tsx';
import { costAtRate } from './costAtRate.ts';

interface TimerCostsProps {
  readonly timer: Timer;
  /** What the client pays is the one key figure of its row. */
  readonly isKey?: boolean;
}

/** What the client pays for a timer, and below it what the person gets. */
export function TimerCosts({ timer, isKey = false }: TimerCostsProps) {
  const clientRate = timer.client_rate ?? 0;
  const userRate = workerRate(timer);
  return (
    <>
      <Money
        amount={costAtRate(timer.invoice_time, clientRate)}
        rate={clientRate}
        kind="clientRate"
        format="plain"
        className={`${clientRate > 0 ? 'text-success-ink' : 'text-danger-ink'} ${isKey ? 'text-13 font-semibold' : ''}`}
        rateClassName={isKey ? 'text-11 font-normal text-ink-3' : undefined}
      />
      {!timer.is_item && (
        <small className={userRate * timer.duration > 0 ? '' : 'text-danger-ink'}>
          <Money amount={costAtRate(timer.invoice_time, userRate)} rate={userRate} kind="workerRate" format="plain" />
        </small>
      )}
    </>
  );
}
