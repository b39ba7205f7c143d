/*
 * Draws a stored note as a card, with the line breaks of its content kept. The lock in the head is
 * only a sign: the content below it is shown as given.
 */
import type { NoteEntry } from '../entries/entries.ts';
import { EntryHead } from './EntryHead.tsx';
import type { EntryRowProps } from './EntryList.tsx';

export function NoteRow({ entry, ...actions }: EntryRowProps<NoteEntry>) {
  const { label, content, encrypted, isPersonal } = entry;
  return (
    <article className={`tlm-card pt-2 pr-2 pb-3.5 pl-4 ${isPersonal ? 'bg-canvas' : ''}`}>
      <EntryHead label={label} isPersonal={isPersonal} isSealed={encrypted} {...actions} />
      {content && <p className="mr-3 wrap-anywhere whitespace-pre-wrap text-ink-2">{content}</p>}
    </article>
  );
}
