/*
 * Shows the reactions in a dropdown beside the button that opened it and hands the picked emoji to
 * the caller. It holds no open state: it is open for as long as it is mounted, so the caller must
 * unmount it to close it.
 */
import { useEffect, useRef, type RefObject } from 'react';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import { REACTION_EMOJIS } from './reactionEmojis.ts';

const COLUMNS = 5;

interface ReactionPickerProps {
  readonly button: RefObject<HTMLButtonElement | null>;
  readonly onPick: (emoji: string) => void;
  readonly onClose: () => void;
}

export function ReactionPicker({ button, onPick, onClose }: ReactionPickerProps) {
  return (
    <Dropdown
      isOpen
      label="Reactions"
      trigger={button}
      placement="bottom-end"
      className="tlm-reaction-picker"
      onClose={onClose}
    >
      <Emojis onPick={onPick} />
    </Dropdown>
  );
}

function Emojis({ onPick }: Pick<ReactionPickerProps, 'onPick'>) {
  const first = useRef<HTMLButtonElement>(null);
  // Runs once, after the buttons exist, so that arrow keys work at once. The assertion needs at
  // least one emoji in the list.
  useEffect(() => first.current!.focus({ preventScroll: true }), []);
  return (
    <div role="toolbar" aria-label="Reactions" tabIndex={-1} onKeyDown={(event) => moveFocus(event, COLUMNS)}>
      {REACTION_EMOJIS.map((emoji, at) => (
        <button key={emoji} ref={at === 0 ? first : undefined} type="button" onClick={() => onPick(emoji)}>
          {emoji}
        </button>
      ))}
    </div>
  );
}
