/*
 * Shows the standup in a field for editing, offers a waiting draft beside it, and copies the text.
 * The text lives in `standup`, where each keystroke goes through `type`; this component only
 * remembers whether the field has the focus. A new draft that came after the person wrote
 * something waits as `next` until they keep theirs or replace it.
 */
import { useState } from 'react';
import { copyText } from '#core/lib/copyText.ts';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { useBriefly } from '#ui/hooks/useBriefly.ts';
import type { Standup } from './useStandupDraft.ts';

const COPIED_MS = 2000;

/** The standup, to be edited and taken along. */
export function StandupText({ standup }: { readonly standup: Standup }) {
  const { text, next, isDrafting } = standup;
  /** Whoever empties the field may be about to write it anew. */
  const [isWriting, setIsWriting] = useState(false);
  // An empty text alone doesn't hide the field. While it has the focus it stays, so deleting all
  // of "Hello" leaves an empty field to type in instead of taking it away from under the cursor.
  if (!text && !isWriting) return null;
  return (
    <div className="flex max-w-[880px] flex-col gap-2 px-4 pb-3 text-12 text-ink-3">
      <TextArea
        rows={8}
        className="w-full px-4! py-3! text-13! font-normal! text-ink"
        aria-label="Your standup draft — edit before sharing"
        value={text ?? ''}
        onFocus={() => setIsWriting(true)}
        onBlur={() => {
          // Leaving the field empty ends the writing: the kept entry is removed, and with no text
          // and no focus the component draws nothing. Text that is there stays kept.
          setIsWriting(false);
          if (!text) standup.remove();
        }}
        onChange={({ target }) => standup.type(target.value)}
      />
      {next !== undefined && (
        <div role="status" className="tlm-notice flex-wrap">
          <span className="min-w-0 flex-1">A new draft is here. It would replace what you wrote.</span>
          <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={standup.dropNext}>
            Keep mine
          </button>
          <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={() => standup.take(next)}>
            Replace
          </button>
        </div>
      )}
      <div className="flex items-center gap-4">
        <span className="flex-1">Drafted from your last 7 days — edit anything before you share it.</span>
        {text && <CopyStandup key={String(isDrafting)} text={text} />}
      </div>
    </div>
  );
}

/**
 * The caller's key changes when drafting starts and when it ends. That mounts the button anew, so
 * "Copied" from an earlier text isn't shown beside a fresh draft.
 */
function CopyStandup({ text }: { readonly text: string }) {
  const [isCopied, showCopied] = useBriefly(COPIED_MS);
  // The label changes only when `copyText` reports success; otherwise it goes on saying "Copy".
  return (
    <button
      type="button"
      className="tlm-btn btn-secondary btn-sm min-w-16"
      onClick={async () => (await copyText(text)) && showCopied()}
    >
      {isCopied ? 'Copied' : 'Copy'}
    </button>
  );
}
