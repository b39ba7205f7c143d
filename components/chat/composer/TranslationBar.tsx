/*
 * Draws one line with an offer, a button that accepts it and one that dismisses it. It keeps no
 * state: Composer passes the current offer in and leaves the bar out when there is none.
 */
import { X } from 'lucide-react';
import { Spinner } from '#ui/loading/Spinner.tsx';

interface TranslationBarProps {
  readonly text: string;
  /**
   * While true, Translate is disabled and shows a spinner, so a second press starts nothing;
   * Dismiss still works.
   */
  readonly isTranslating: boolean;
  readonly onTranslate: () => void;
  readonly onDismiss: () => void;
}

/** Offers to translate what somebody has written. */
export function TranslationBar({ text, isTranslating, onTranslate, onDismiss }: TranslationBarProps) {
  return (
    <div role="status" className="flex items-center gap-1 bg-canvas py-1 pr-1.5 pl-3 text-12 text-ink-2">
      <span className="min-w-0 flex-1">{text}</span>
      <button
        type="button"
        className="tlm-btn btn-ghost btn-sm text-primary-ink"
        disabled={isTranslating}
        aria-busy={isTranslating}
        onClick={onTranslate}
      >
        {isTranslating && <Spinner size="sm" />}
        Translate
      </button>
      <button
        type="button"
        title="Dismiss"
        aria-label="Dismiss"
        className="tlm-btn btn-ghost btn-icon btn-sm"
        onClick={onDismiss}
      >
        <X className="tlm-i tlm-i-14" />
      </button>
    </div>
  );
}
