/*
 * Decides from the text of a description, not its markup, whether to show an icon, and renders the
 * formatted version in a bubble on hover. For a deleted task the icon stays, but the bubble gets
 * no content.
 */
import { TextAlignStart } from 'lucide-react';
import { stripHtmlTags } from '#core/lib/html.ts';
import type { Task } from '#core/records/task.ts';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/** Says that a task has a description, and shows it while the pointer is over it; nothing without one. */
export function DescriptionTile({
  task: { detail, deleted_at },
}: {
  readonly task: Pick<Task, 'detail' | 'deleted_at'>;
}) {
  // Markup around nothing but blanks counts as no description, so an emptied editor leaves no
  // icon.
  if (stripHtmlTags(detail).trim() === '') return null;
  return (
    <HoverTooltip
      text={!deleted_at && <SafeHtml className="tlm-rich-text" html={detail} />}
      bubbleClassName="max-h-[50dvh] max-w-[min(480px,100vw-16px)] overflow-hidden rounded-card bg-raised p-3 shadow-pop"
      className="flex"
    >
      <span
        role="img"
        aria-label="Has a description"
        className="grid size-6 place-items-center rounded-[6px] bg-primary-tint text-primary-ink"
      >
        <TextAlignStart className="tlm-i tlm-i-14" />
      </span>
    </HoverTooltip>
  );
}
