/*
 * Offers a field for the note of a timer that does not exist yet. The text lives in `newNote`,
 * outside React, and the field is there only while that text is defined. When the field goes, it
 * leaves its caret behind for the card that takes over.
 */
import { useContext, useEffect, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { afterPress } from '#ui/forms/afterPress.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { newNote } from '../start/newNote.ts';
import { isTypingAhead, leaveCaret, watchComposing, whenComposed } from '../start/typeAhead.ts';

/** Stands where the card of a timer that is about to start will be, so that its note can be written at once. */
export function NewTimerNote() {
  const text = useSyncExternalStore(newNote.subscribe, newNote.now);
  useEffect(() => void newNote.takeLeft(), []);
  return text === undefined ? null : <Note text={text} />;
}

function Note({ text }: { readonly text: string }) {
  const store = useContext(StoreContext)!;
  const isStarting = useSelect('isTimerStarting', (is) => is);
  const field = useRef<HTMLTextAreaElement>(null);
  // The element is held in `area` because the ref may be null by the time of the cleanup. Layout
  // cleanups run before the layout effects of the same commit, so a card mounted in it finds the
  // caret already left.
  useLayoutEffect(() => {
    const area = field.current!;
    const endComposing = watchComposing(area);
    return () => {
      endComposing();
      leaveCaret(area);
    };
  }, []);
  useLayoutEffect(() => {
    if (!isStarting) return;
    // The field may be gone once the wait is over, so it is looked up again.
    void whenComposed().then(() => {
      const area = field.current;
      if (!area || !isTypingAhead()) return;
      area.focus();
      area.setSelectionRange(area.value.length, area.value.length);
    });
  }, [isStarting]);

  const removeUnused = () => {
    // Both values are read at the time of the call, since `afterPress` gets this function from an
    // earlier render.
    const isUnused = !store.now().isTimerStarting && !newNote.now()?.trim();
    if (isUnused && document.activeElement !== field.current) newNote.remove();
  };
  // Without a dependency list this runs after every render, so a blank note also goes when a start
  // ends and no blur follows.
  useEffect(removeUnused);

  return (
    <article
      aria-label="New timer"
      className={`mb-2 rounded-[10px] border p-3 ${isStarting ? 'border-transparent bg-primary-tint' : 'border-line'}`}
    >
      <div className="flex h-6 items-center text-ink-3">New timer</div>
      <div className="mt-2 mb-1 flex min-h-8 items-center gap-2.5 text-12 text-ink-2">
        {isStarting ? <Spinner /> : 'Not started. The next timer gets this note.'}
      </div>
      <textarea
        ref={field}
        rows={3}
        placeholder="Note"
        aria-label="Note"
        className="tlm-quiet-input -mx-2 field-sizing-content max-h-40 min-h-14 w-[calc(100%+16px)]"
        value={text}
        onChange={({ target }) => newNote.write(target.value)}
        onBlur={() => afterPress(removeUnused)}
      />
      <div className="mt-1 min-h-4" />
    </article>
  );
}
