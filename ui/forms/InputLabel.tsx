import { Info } from 'lucide-react';
import { useRef, useState, type ComponentProps, type ReactNode } from 'react';
import { TooltipBubble } from '../overlay/TooltipBubble.tsx';

interface InputLabelProps extends ComponentProps<'label'> {
  readonly value?: string;
  /** Stands before the text. */
  readonly icon?: ReactNode;
  readonly required?: boolean;
  /** Shown while the pointer or the focus is on the icon after the text. */
  readonly helpText?: string;
}

/** The name over a field; the mark and the help stand beside the label itself, so that they are no part of the name. */
export function InputLabel({
  value,
  icon,
  children,
  required = false,
  helpText,
  className = '',
  ...others
}: InputLabelProps) {
  return (
    <span className={`input-label ${className}`}>
      {icon}
      <label {...others}>{value || children}</label>
      {required && (
        <span className="required" aria-hidden="true">
          *
        </span>
      )}
      {helpText && <Help text={helpText} />}
    </span>
  );
}

function Help({ text }: { readonly text: string }) {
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
