/*
 * Draws one block as a list item in which a pixel stands for a minute, so its start gives the top
 * and its length the height. It keeps no state: look and place come in as props, and presses and
 * clicks go back through the callbacks. The main button fills the item, with the edge for
 * stretching inside it and the delete button beside it.
 */
import { X } from 'lucide-react';
import type { CSSProperties, PointerEventHandler } from 'react';
import { listedTitle } from '#core/lib/listedTitle.ts';
import type { TimeBlock } from '#core/records/planning.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import type { blockLook } from './blockLook.ts';
import { formatClock } from './clockTimes.ts';

/** Minutes. Shorter blocks have room for a single line. */
const TWO_LINES = 35;

interface ScheduleBlockProps {
  readonly block: TimeBlock;
  readonly look: ReturnType<typeof blockLook>;
  /** Its place between the edges; the whole width when left out. */
  readonly across?: Pick<CSSProperties, 'left' | 'width'>;
  /** It is being drawn, moved or stretched. */
  readonly isHeld?: boolean;
  readonly onMoveStart: PointerEventHandler;
  readonly onStretchStart: PointerEventHandler;
  /**
   * Bound to the click, so Enter and Space on the focused button open the block too, with no
   * pointer press before.
   */
  readonly onOpen: () => void;
  readonly onDelete: () => void;
}

/** A planned stretch of the day, at its place among the hours. */
export function ScheduleBlock({
  block,
  look,
  across,
  isHeld,
  onMoveStart,
  onStretchStart,
  onOpen,
  onDelete,
}: ScheduleBlockProps) {
  // The label gets a line of its own only beside a taskId and when it differs from the title: a
  // free block already shows it as its title.
  const { startMin, endMin, taskId, label } = block;
  // 30 minutes are under 35, so title and times share one line; 45 minutes set them below each
  // other.
  const isCompact = endMin - startMin < TWO_LINES;
  const dash = isCompact ? '–' : ' – ';
  // A pixel stays free above and below: 540 to 600 gives top 541 and height 58. Under 22 minutes
  // the height stays at 20.
  return (
    <li
      className={`tlm-block group @container ${isHeld ? 'is-held' : ''}`}
      style={{ ...look.colors, ...across, top: startMin + 1, height: Math.max(endMin - startMin - 2, 20) }}
    >
      <button
        type="button"
        className={`absolute inset-0 flex cursor-[inherit] px-2 py-[2px] text-left ${isCompact ? 'gap-2' : 'flex-col'}`}
        onPointerDown={onMoveStart}
        onClick={onOpen}
      >
        <span className="max-w-full truncate font-medium" title={look.title}>
          {listedTitle(look.title)}
        </span>
        <span className={`flex-none text-11 ${isCompact ? '@max-[200px]:sr-only' : ''}`}>
          {formatClock(startMin)}
          {dash}
          {formatClock(endMin)}
        </span>
        {!isCompact && taskId && label && label !== look.title && (
          <span className="max-w-full truncate text-11">{label}</span>
        )}
        <span
          className="tlm-block-edge"
          onPointerDown={(press) => {
            // The edge lies inside the button, so without this the press would bubble up and start
            // a move along with the stretch.
            press.stopPropagation();
            onStretchStart(press);
          }}
        />
      </button>
      <span className="absolute top-0 right-0 rounded-[6px] bg-inherit opacity-0 group-focus-within:opacity-100 group-hover:opacity-100 pointer-coarse:hidden">
        <IconButton Icon={X} label="Delete" subject={look.title} onClick={onDelete} />
      </span>
    </li>
  );
}
