import { Plus } from 'lucide-react';
import { useId, useRef, useState, useSyncExternalStore } from 'react';
import type { Unanswered } from '#core/api/createOnce.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { partsAt, placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';

interface DayQuickAddProps {
  readonly date: string;
  /** Resolves to whether it was added. `sent` keeps a try without an answer. */
  readonly onAdd: (text: string, sent: Unanswered<string>) => Promise<boolean>;
}

/**
 * Jots down commitments for a day: each leaves the field at once, and what is typed then is the next one. What was typed
 * and not added is still there later.
 */
export function DayQuickAdd({ date, onAdd }: DayQuickAddProps) {
  const own = placeOf('dayCommitment', date);
  const written = useWritten(date);
  const [openFor, setOpenFor] = useState<string>();
  const [adding, setAdding] = useState<readonly string[]>([]);
  const last = useRef<string>(undefined);
  const ownId = useId();

  const fields = written.filter((place) => place !== own);
  if (openFor === date || written.includes(own)) fields.push(own);

  async function add(place: string) {
    const jot = unsentTexts.now().get(place);
    if (!jot?.text.trim() || adding.includes(place)) return;
    const aside = place === own ? placeOf('dayCommitment', `${date}/${makeUuid()}`) : place;
    if (place === own) move(own, aside);
    last.current = aside;
    setAdding((now) => [...now, aside]);
    setOpenFor(date);
    document.getElementById(ownId)?.focus();

    const { success } = await inOwnTurn('commitments of days', async () => {
      const isThere = unsentTexts.now().has(aside); // else another window has added it
      return { success: !isThere || (await onAdd(jot.text.trim(), unsentTexts.sent(aside))) };
    });
    setAdding((now) => now.filter((other) => other !== aside));
    if (success) unsentTexts.remove(aside, jot.text);
    // Back into the field, unless the person has gone on to the next one.
    else if (last.current === aside && !unsentTexts.now().get(own)?.text) move(aside, own);
  }

  function close(place: string) {
    unsentTexts.remove(place);
    if (place === own) setOpenFor(undefined);
  }

  return (
    <>
      {fields.map((place) => (
        <JotField
          key={place}
          id={place === own ? ownId : undefined}
          place={place}
          isAdding={adding.includes(place)}
          onEnter={() => void add(place)}
          onClose={() => close(place)}
        />
      ))}
      {!fields.includes(own) && (
        <button
          type="button"
          className="tlm-btn btn-ghost btn-sm flex-none self-start text-ink-3"
          onClick={() => setOpenFor(date)}
        >
          <Plus className="tlm-i tlm-i-14" /> Add
        </button>
      )}
    </>
  );
}

interface JotFieldProps {
  readonly id: string | undefined;
  /** Where its text is kept. */
  readonly place: string;
  readonly isAdding: boolean;
  readonly onEnter: () => void;
  readonly onClose: () => void;
}

function JotField({ id, place, isAdding, onEnter, onClose }: JotFieldProps) {
  const text = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place)?.text ?? '');
  return (
    <input
      ref={focusNew}
      id={id}
      className="tlm-form-input input-sm flex-none aria-busy:text-ink-3"
      placeholder="Jot a commitment…"
      aria-label="Jot a commitment"
      readOnly={isAdding}
      aria-busy={isAdding}
      value={text}
      onChange={({ target }) => unsentTexts.keep(place, { text: target.value })}
      onBlur={() => !text.trim() && onClose()}
      onKeyDown={(event) => {
        if (isComposing(event.nativeEvent)) return;
        if (event.key === 'Enter' || event.key === 'Escape') event.stopPropagation();
        if (event.key === 'Enter') onEnter();
        if (event.key === 'Escape' && !isAdding) onClose();
      }}
    />
  );
}

/** With the request that got no answer, so that the next try finds what that has made. */
function move(from: string, to: string): void {
  const jot = unsentTexts.now().get(from);
  if (!jot || from === to) return;
  unsentTexts.keep(to, jot);
  unsentTexts.remove(from);
}

/** Where texts of a day are kept. What was left on a day that has passed stands on today, or nobody would see it. */
function useWritten(date: string): readonly string[] {
  const isToday = useToday() === date;
  const places = useSyncExternalStore(unsentTexts.subscribe, () => {
    const isHere = (place: string) => {
      const [day] = partsAt('dayCommitment', place)?.[0].split('/') ?? [];
      return day !== undefined && (day === date || (isToday && day < date));
    };
    return [...unsentTexts.now().keys()].filter(isHere).join('\n');
  });
  return places ? places.split('\n') : [];
}

function focusNew(input: HTMLInputElement | null): void {
  if (input?.value === '') input.focus();
}
