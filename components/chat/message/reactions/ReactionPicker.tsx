/*
 * Offers the fixed set of reaction emojis in a dropdown that is open for as long as it is mounted.
 * The caller therefore decides when it goes: a pick only calls `onPick`, and closing the dropdown
 * only calls `onClose`.
 */
import { useEffect, useRef, type RefObject } from 'react';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import { REACTION_EMOJIS } from './reactionEmojis.ts';

/**
 * Tells `moveFocus` how many emojis make a row: ten of them give two rows of five. It has to agree
 * with the rows on screen.
 */
const COLUMNS = 5;

interface ReactionPickerProps {
  readonly button: RefObject<HTMLButtonElement | null>;
  /** What it lies at, if not the button. */
  readonly anchor?: Element | null;
  readonly label?: string;
  readonly placement?: 'bottom-end' | 'top-start';
  readonly onPick: (emoji: string) => void;
  readonly onClose: () => void;
}

export function ReactionPicker({
  button,
  anchor,
  label = 'Reactions',
  placement = 'bottom-end',
  onPick,
  onClose,
}: ReactionPickerProps) {
  return (
    <Dropdown
      isOpen
      label={label}
      trigger={button}
      anchor={anchor ?? undefined}
      placement={placement}
      className="tlm-reaction-picker"
      onClose={onClose}
    >
      <Emojis label={label} onPick={onPick} />
    </Dropdown>
  );
}

function Emojis({ label, onPick }: Pick<ReactionPickerProps, 'label' | 'onPick'>) {
  const first = useRef<HTMLButtonElement>(null);
  // Runs once the buttons exist, so the keyboard starts at the first emoji; `preventScroll` keeps
  // the page from jumping there. An empty emoji list would leave the ref null and throw.
  useEffect(() => first.current!.focus({ preventScroll: true }), []);
  return (
    <div role="toolbar" aria-label={label} tabIndex={-1} onKeyDown={(event) => moveFocus(event, COLUMNS)}>
      {REACTION_EMOJIS.map((emoji, at) => (
        <button key={emoji} ref={at === 0 ? first : undefined} type="button" onClick={() => onPick(emoji)}>
          {emoji}
        </button>
      ))}
    </div>
  );
}
