import { useState } from 'react';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/** Characters that fit on the line of a wide window, and on that of a phone. */
const FITS = 70;
const FITS_ON_PHONES = 30;

/** What was said, on one line. The pointer shows the whole of it; a press, also by keyboard or finger, opens it in place. */
export function EntryWords({ text, isStop }: { readonly text: string; readonly isStop: boolean }) {
  const [isOpen, setIsOpen] = useState(false);
  const [isCut, setIsCut] = useState(false);
  const hasLines = text.includes('\n');
  if (text.length <= FITS_ON_PHONES && !hasLines) return <p className="col-start-2 truncate">{text}</p>;
  return (
    <HoverTooltip text={!isOpen && (isCut || hasLines || text.length > FITS) && text} className="col-start-2 min-w-0">
      <button
        type="button"
        tabIndex={isStop ? 0 : -1}
        aria-expanded={isOpen}
        className={`block w-full cursor-pointer text-left select-text ${isOpen ? 'overflow-clip wrap-anywhere whitespace-pre-line' : 'truncate'}`}
        onMouseEnter={({ currentTarget }) => setIsCut(currentTarget.scrollWidth > currentTarget.clientWidth)}
        onClick={({ detail }) => {
          const hasSelected = detail > 0 && getSelection()?.isCollapsed === false; // to copy it
          if (!hasSelected) setIsOpen(!isOpen);
        }}
      >
        {text}
      </button>
    </HoverTooltip>
  );
}

/** Whether `EntryWords` can be opened, and so has the focus. */
export const canOpen = (text: string | null) => {
  const words = text?.trim() ?? '';
  return words.length > FITS_ON_PHONES || words.includes('\n');
};
