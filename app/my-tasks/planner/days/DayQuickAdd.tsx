import { Plus } from 'lucide-react';
import { useState, useSyncExternalStore } from 'react';
import type { Unanswered } from '#core/api/createOnce.ts';
import { partsAt, placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';

interface DayQuickAddProps {
  readonly date: string;
  /** Resolves to whether it was added. `sent` keeps a try without an answer. */
  readonly onAdd: (text: string, sent: Unanswered<string>) => Promise<boolean>;
}

/** Jots down a commitment for a day. What was typed and not added is still there later. */
export function DayQuickAdd({ date, onAdd }: DayQuickAddProps) {
  const { draft, begin, type, end, endSaved, sent } = useDraft(usePlace(date));
  const [isAdding, setIsAdding] = useState(false);

  async function add(text: string) {
    if (!text.trim() || isAdding) return;
    setIsAdding(true);
    const isAdded = await onAdd(text.trim(), sent);
    setIsAdding(false);
    if (!isAdded) return;
    endSaved(text);
    begin('');
  }

  if (draft === undefined) {
    return (
      <button
        type="button"
        className="tlm-btn btn-ghost btn-sm flex-none self-start text-ink-3"
        onClick={() => begin('')}
      >
        <Plus className="tlm-i tlm-i-14" /> Add
      </button>
    );
  }
  return (
    <input
      ref={focusNew}
      className="tlm-form-input input-sm flex-none"
      placeholder="Jot a commitment…"
      aria-label="Jot a commitment"
      readOnly={isAdding}
      aria-busy={isAdding}
      value={draft}
      onChange={({ target }) => type(target.value)}
      onBlur={() => !draft.trim() && end()}
      onKeyDown={(event) => {
        if (isComposing(event.nativeEvent)) return;
        if (event.key === 'Enter' || event.key === 'Escape') event.stopPropagation();
        if (event.key === 'Enter') void add(draft);
        if (event.key === 'Escape') end();
      }}
    />
  );
}

/** Where a day's text is kept. What was left on a day that has passed stands on today, or nobody would see it. */
function usePlace(date: string): string {
  const isToday = useToday() === date;
  return useSyncExternalStore(unsentTexts.subscribe, () => {
    const isLeft = (place: string) => (partsAt('dayCommitment', place)?.[0] ?? date) < date;
    return (isToday && [...unsentTexts.now().keys()].find(isLeft)) || placeOf('dayCommitment', date);
  });
}

function focusNew(input: HTMLInputElement | null): void {
  if (input?.value === '') input.focus();
}
