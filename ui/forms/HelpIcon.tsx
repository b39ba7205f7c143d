import { Info } from 'lucide-react';
import { useRef, useState } from 'react';
import { TooltipBubble } from '../overlay/TooltipBubble.tsx';

/** Shows a text while the pointer or the focus is on it. */
export function HelpIcon({ text }: { readonly text: string }) {
  const icon = useRef<HTMLButtonElement>(null);
  const [isShown, setIsShown] = useState(false);
  const show = () => setIsShown(true);
  const hide = () => setIsShown(false);
  return (
    <button
      ref={icon}
      type="button"
      className="help-icon"
      aria-label={text}
      onMouseEnter={show}
      onMouseLeave={hide}
      onFocus={show}
      onBlur={hide}
    >
      <Info className="tlm-i tlm-i-14" />
      {isShown && <TooltipBubble anchor={icon} text={text} className="tooltiptext" />}
    </button>
  );
}
