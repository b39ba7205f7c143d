import { useRef, useState, type CSSProperties, type ReactNode } from 'react';
import { isOnControl, TooltipBubble } from './TooltipBubble.tsx';

interface HoverTooltipProps {
  readonly children: ReactNode;
  /** Formatted text goes in as `SafeHtml`; nothing shows for an empty one. */
  readonly text: ReactNode;
  readonly className?: string;
  /** Of the bubble, in place of its look. */
  readonly bubbleClassName?: string;
  readonly style?: CSSProperties;
}

/** Shows `text` above `children` while the pointer is over them. Doesn't open by keyboard: label icon buttons, too. */
export function HoverTooltip({ children, text, className = '', bubbleClassName, style }: HoverTooltipProps) {
  const anchor = useRef<HTMLSpanElement>(null);
  const [isOver, setIsOver] = useState(false);
  return (
    <span
      ref={anchor}
      className={className}
      style={style}
      onMouseEnter={() => setIsOver(true)}
      onMouseLeave={() => setIsOver(false)}
      onMouseDownCapture={(event) => isOnControl(event) && setIsOver(false)}
    >
      {children}
      {isOver && text && <TooltipBubble anchor={anchor} text={text} className={bubbleClassName} />}
    </span>
  );
}
