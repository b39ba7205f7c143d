import type { Timer } from '#core/records/timer.ts';

/** Whether a timer was paid and exported, below its number. */
export function TimerMarks({ timer }: { readonly timer: Pick<Timer, 'is_paid' | 'exported_at'> }) {
  return (
    <>
      {timer.is_paid && <small className="text-success-ink">Paid</small>}
      {timer.exported_at && <small className="text-danger-ink">Exported</small>}
    </>
  );
}
