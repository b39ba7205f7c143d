/*
 * Warns of a conflict over a description and hands each click to the functions made by
 * `useDescriptionConflict`: keeping one's own takes effect at once, taking the other version asks
 * first.
 */
import { PencilLine } from 'lucide-react';
import type { Conflict } from './useDescriptionConflict.ts';

/** Two people have written the same description; the person decides whose stays. */
export function DescriptionConflict({ conflict }: { readonly conflict: Conflict | undefined }) {
  // Without a conflict nothing is drawn, so a view can render this at any time.
  if (!conflict) return null;
  return (
    <div role="alert" className="tlm-notice is-warning mx-4 my-2 flex-none flex-wrap">
      <PencilLine className="tlm-i" />
      <span className="min-w-[240px] flex-1">
        Someone else edited this description while you were writing. Your version is still here and has not been saved.
      </span>
      <span className="flex gap-2">
        <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={conflict.keepMine}>
          Keep mine
        </button>
        <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={conflict.useTheirs}>
          Use theirs
        </button>
      </span>
    </div>
  );
}
