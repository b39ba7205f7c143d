import { Check } from 'lucide-react';
import { useState } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { timerSubject } from '../timers/timerSubject.ts';

interface ReviewButtonProps {
  readonly timer: Timer;
  readonly onReview: (timer: Timer) => Promise<void>;
}

/** Marks a timer as reviewed, and takes the mark away again. */
export function ReviewButton({ timer, onReview }: ReviewButtonProps) {
  const isReviewed = Boolean(timer.reviewed_by_company_user_id);
  const state = isReviewed ? 'Reviewed' : 'Review';
  const [isSaving, setIsSaving] = useState(false);

  async function review() {
    if (isSaving) return;
    setIsSaving(true);
    await onReview(timer);
    setIsSaving(false);
  }
  return (
    <button
      type="button"
      className={`tlm-btn btn-sm ${isReviewed ? 'btn-ghost -mx-2 text-success-ink' : 'btn-secondary'}`}
      aria-label={rowLabel(state, timerSubject(timer))}
      aria-busy={isSaving}
      // The second half of a double click would take the review away again.
      onClick={(event) => event.detail < 2 && void review()}
    >
      {/* As one text, which stands on the line of those beside it. */}
      <span>
        {isReviewed && <Check className="tlm-i tlm-i-12 mr-1 inline align-[-2px]" />}
        {state}
      </span>
    </button>
  );
}
