/*
 * Shows the text of a message in one of two ways. Formatted text goes whole to `HtmlText`; plain
 * text is parsed into lines, and each line into pieces that become links, mentions, chips or
 * words. The sender's zone travels down with the lines, so that a clock time in a text piece can
 * be followed by the reader's own time. Ticking a box travels back up as the line's number and the
 * new state.
 */
import { Fragment, useMemo } from 'react';
import type { Piece } from '#core/chat/parseLine.ts';
import { safeLink } from '#core/lib/links.ts';
import type { Dayjs } from '#core/lib/time.ts';
import { formatWithZone, isElsewhere, todayIn } from '#core/lib/zones.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { breakable } from '#ui/html/breakable.tsx';
import { useChat } from '../chatContext.ts';
import { HtmlText } from './HtmlText.tsx';
import { type Line, parseText } from './parseText.ts';
import { ProjectChip } from './ProjectChip.tsx';
import { splitClockTimes } from './splitClockTimes.ts';
import { TaskChip } from './TaskChip.tsx';

/** Each time among them takes half a millisecond to find on the reader's clocks. */
const MOST_PARTS = 500;

/**
 * The zone and the toggle callback reach only plain text; `HtmlText` gets neither.
 */
interface MessageTextProps {
  readonly text: string;
  /** As `isFormatted` says of the message; a text alone doesn't tell. */
  readonly isFormatted: boolean;
  /** The sender's time zone. Readers elsewhere see what their own clocks show at the times in the text. */
  readonly zone?: string | null | undefined;
  readonly isEdited?: boolean;
  /** Called with the line's number, from 0. */
  readonly onToggleCheckbox?: (line: number, isTicked: boolean) => void;
}

/** What somebody wrote in a chat, with its links, mentions, references and check boxes. */
export function MessageText({ text, isFormatted, zone, isEdited, onToggleCheckbox }: MessageTextProps) {
  // Stands before the early return because hooks have to run in the same order at each render,
  // also when a text becomes empty.
  const { openTask, openProject } = useChat();
  if (!text) return null;
  return (
    <div className="tlm-message-text">
      {isFormatted && <HtmlText html={text} onOpenTask={openTask} onOpenProject={openProject} />}
      {!isFormatted && <Lines text={text} zone={zone} onToggleCheckbox={onToggleCheckbox} />}
      {isEdited && <span className="text-11 text-ink-3"> (edited)</span>}
    </div>
  );
}

function Lines({ text, zone, onToggleCheckbox }: Omit<MessageTextProps, 'isFormatted'>) {
  const { mentionUsers } = useChat();
  const lines = useMemo(() => parseText(text, mentionUsers), [text, mentionUsers]);
  // Counted over the whole message, not by line. With 500 parts or more no line gets the zone, and
  // the times stay as they were written.
  const hasFewTimes = useMemo(() => splitClockTimes(text).length < MOST_PARTS, [text]);
  // The index is the key and also the line number that a toggle reports.
  return lines.map((line, at) => (
    <TextLine
      key={at}
      line={line}
      zone={hasFewTimes ? zone : undefined}
      onToggle={(isTicked) => onToggleCheckbox?.(at, isTicked)}
    />
  ));
}

interface TextLineProps {
  readonly line: Line;
  readonly zone: string | null | undefined;
  readonly onToggle: (isTicked: boolean) => void;
}

function TextLine({ line: { kind, indent, pieces }, zone, onToggle }: TextLineProps) {
  const content = pieces.map((piece, at) => <TextPiece key={at} piece={piece} zone={zone} />);
  // No paragraphs: a copy would have a blank line after each.
  if (kind === 'plain') return <div dir="auto">{content.length > 0 ? content : <br />}</div>;
  // Each step of indent is 8 pixels, up to 20 steps: an indent of 4 gives 32, one of 30 gives 160.
  // Deep nesting thus can't push the text out of a narrow panel.
  const style = { paddingInlineStart: Math.min(indent, 20) * 8 };
  if (kind === 'bullet') {
    return (
      <div dir="auto" className="flex gap-2" style={style}>
        <span>•</span>
        <span className="min-w-0">{content}</span>
      </div>
    );
  }
  // The tick follows the parsed text alone. A click only asks for the opposite state, and the box
  // changes once the text does.
  const isTicked = kind === 'ticked box';
  return (
    <label dir="auto" className="flex gap-2 py-px" style={style}>
      <Checkbox
        aria-label={pieces.length > 0 ? undefined : 'Item'}
        className="mt-0.5"
        checked={isTicked}
        onChange={() => onToggle(!isTicked)}
      />
      <span className={`min-w-0 ${isTicked ? 'text-ink-3 line-through' : ''}`}>{content}</span>
    </label>
  );
}

function TextPiece({ piece, zone }: { readonly piece: Piece; readonly zone: string | null | undefined }) {
  switch (piece.kind) {
    case 'text':
      // Without a zone the text isn't searched for times.
      return zone ? <TextWithTimes text={piece.text} zone={zone} /> : breakable(piece.text);
    case 'link':
      return (
        <a href={safeLink(piece.href)} target="_blank" rel="noopener noreferrer">
          {piece.text}
        </a>
      );
    case 'mention':
      return <span className="font-medium text-primary-ink">@{piece.name}</span>;
    case 'task':
      return <TaskChip {...piece} />;
    case 'project':
      return <ProjectChip acronym={piece.acronym} />;
  }
}

/**
 * Hour and minute are taken as today's in the sender's zone, whichever day the message is from.
 * The offset between the two zones is therefore today's as well.
 */
function TextWithTimes({ text, zone }: { readonly text: string; readonly zone: string }) {
  return splitClockTimes(text).map((part, at) => (
    <Fragment key={at}>
      {typeof part === 'string' ? breakable(part) : part.text}
      {typeof part !== 'string' && <OwnTime instant={todayIn(zone, part.hour, part.minute)} zone={zone} />}
    </Fragment>
  ));
}

/** What the reader's clocks show then, where they differ. */
function OwnTime({ instant, zone }: { readonly instant: Dayjs; readonly zone: string }) {
  return isElsewhere(zone, instant) && <span className="text-ink-3"> ({formatWithZone(instant)})</span>;
}
