/*
 * Draws a section as a header that folds it and a body with chats, failure, empty text and the
 * button for older chats. It holds no state: folding and older chats are reported by key, and the
 * owner passes the result back in.
 */
import { ChevronDown, ChevronRight } from 'lucide-react';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import type { ChatSection, SectionKey } from '../lists/chatLists.ts';
import { ChatEntries } from './ChatEntries.tsx';

interface ChatSectionListProps {
  readonly section: ChatSection;
  /**
   * Hides the whole body. A section without a header has no button to unfold it, so the owner must
   * not pass true for "merged".
   */
  readonly isFolded: boolean;
  readonly onFold: (key: SectionKey) => void;
  /** Shows what is older than a week, or hides it again. */
  readonly onOlder: (key: SectionKey) => void;
  readonly box: HTMLElement | null;
  readonly wholeUpTo: number | undefined;
}

/** One list of the drawer under its header, which folds it. */
export function ChatSectionList({ section, isFolded, onFold, onOlder, box, wholeUpTo }: ChatSectionListProps) {
  // A failure stands below the chats that are there, and takes the place of the empty text, since
  // "none" would be wrong for a list that didn't load.
  const { key, title, count, groups, emptyText, hasOlder, showsOlder, failure } = section;
  const Chevron = isFolded ? ChevronRight : ChevronDown;
  // True without groups and also for groups without entries, so that no day heading is drawn over
  // nothing.
  const isEmpty = groups.every(({ entries }) => entries.length === 0);
  return (
    <section aria-label={title ?? 'Chats'}>
      {title && key !== 'merged' && (
        <h3>
          <button type="button" className="tlm-chats-head" aria-expanded={!isFolded} onClick={() => onFold(key)}>
            <Chevron className="tlm-i tlm-i-12" />
            <span className="flex-1">{title}</span>
            {count > 0 && <span className={isFolded ? 'tlm-count is-neutral' : 'font-normal text-ink-3'}>{count}</span>}
          </button>
        </h3>
      )}
      {!isFolded && (
        <>
          {!isEmpty && <ChatEntries name={title ?? 'Chats'} groups={groups} box={box} wholeUpTo={wholeUpTo} />}
          {failure && (
            <FailureNotice className="mx-2 my-1" onRetry={failure.retry}>
              {failure.text}
            </FailureNotice>
          )}
          {isEmpty && !failure && emptyText && <p className="tlm-chats-none">{emptyText}</p>}
          {key !== 'merged' && (hasOlder || showsOlder) && (
            <button type="button" className="tlm-chats-older" onClick={() => onOlder(key)}>
              {showsOlder ? 'Show latest' : 'Show older'}
            </button>
          )}
        </>
      )}
    </section>
  );
}
