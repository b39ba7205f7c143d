import { useState } from 'react';
import { useSteadyCallback } from '../hooks/useSteadyCallback.ts';
import { useFormDraft } from './useFormDraft.ts';

export type KeptField = ReturnType<typeof useKeptField>;

/**
 * A field that stands on its page by itself. While nobody has touched it, it follows what is stored; what was typed when the
 * session ended or the page was closed is there again. A `KeptFieldsNotice` says so.
 */
export function useKeptField(label: string, stored: string) {
  /** What stood there as it was begun. */
  const [from, setFrom] = useState<string>();
  /** The same while what was typed is on its way: it may show as stored by then. */
  const [sentOver, setSentOver] = useState<string>();
  const present = sentOver ?? stored;
  const [isTouched, setIsTouched] = useState(false);
  const [{ text }, change, draft, follow] = useFormDraft(
    label,
    { text: from ?? present },
    { parts: [{ label, fields: ['text'] }] },
  );
  const isTyped = text !== present;
  const isBack = isTyped && draft.isBack && !isTouched;
  if (isTyped && from === undefined) setFrom(present); // it has just come back
  // It is as stored again; or somebody has changed that before the person has looked at what came back.
  if (from !== undefined && (!isTyped || (isBack && from !== present))) {
    setFrom(undefined);
    follow({ text: present });
  }

  function forget(): void {
    setFrom(undefined);
    draft.beginAnew();
  }
  const endSave = useSteadyCallback((sent: string) => {
    setSentOver(undefined);
    if (text === sent) forget();
    else setFrom(sent);
  });
  return {
    text,
    /** What it replaces; none while it is untouched. */
    from: isTyped ? (from ?? present) : undefined,
    /** Nobody has touched it since it came back. */
    isBack,
    isSaving: sentOver !== undefined,
    type(next: string): void {
      setIsTouched(true);
      setFrom((now) => now ?? present);
      change({ text: next });
    },
    forget,
    /** Saves what was typed, which is kept until then. What has been typed meanwhile stays. */
    async save(send: () => Promise<unknown>): Promise<void> {
      if (!isTyped) return void (await send()); // what is offered beside the field stays
      setSentOver(stored);
      await send();
      endSave(text);
    },
    draft,
  };
}
