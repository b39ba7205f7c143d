import { useEffect, useRef } from 'react';
import { moveFocus } from '#ui/overlay/moveFocus.ts';

const EMOJI = ['👍', '❤️', '😂', '😮', '😢', '🎉', '🙌', '🔥', '✅', '👀', '👏', '💯', '🤔', '👎', '😍'];
const COLUMNS = 5;

interface EmojiPaletteProps {
  readonly onPick: (emoji: string) => void;
  /** For those who came by the keyboard; for others the text keeps the focus. */
  readonly takesFocus: boolean;
}

/** The emoji that are wanted most. */
export function EmojiPalette({ onPick, takesFocus }: EmojiPaletteProps) {
  const first = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    if (takesFocus) first.current?.focus();
  }, [takesFocus]);
  return (
    <div
      role="toolbar"
      aria-label="Emoji"
      tabIndex={-1}
      className="grid grid-cols-5"
      onKeyDown={(event) => moveFocus(event, COLUMNS)}
      onMouseDown={(event) => event.preventDefault()} // the text keeps the focus
    >
      {EMOJI.map((emoji, at) => (
        <button
          key={emoji}
          ref={at === 0 ? first : undefined}
          type="button"
          tabIndex={at === 0 ? 0 : -1}
          className="tlm-btn btn-ghost h-9 px-0 text-20"
          onClick={() => onPick(emoji)}
        >
          {emoji}
        </button>
      ))}
    </div>
  );
}
