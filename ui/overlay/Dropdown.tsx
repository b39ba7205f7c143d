import {
  autoUpdate,
  flip,
  limitShift,
  offset,
  shift,
  useFloating,
  type Middleware,
  type Placement,
  type VirtualElement,
} from '@floating-ui/react-dom';
import {
  useLayoutEffect,
  useRef,
  useState,
  type KeyboardEvent,
  type ReactNode,
  type RefObject,
  type SyntheticEvent,
} from 'react';
import { createPortal } from 'react-dom';
import { usedPresses } from './Backdrop.tsx';
import { FocusGuard } from './FocusGuard.tsx';
import { giveFocusBack } from './giveFocusBack.ts';
import { rememberOpener } from './openers.ts';
import { useOverlayZ } from './overlayStack.ts';
import { useClickOutside } from './useClickOutside.ts';
import { useEscape } from './useEscape.ts';

interface DropdownProps {
  readonly isOpen: boolean;
  /** For `aria-controls` of the trigger. */
  readonly id?: string;
  /** Names a panel with more than the entries of a menu in it. */
  readonly label?: string;
  /** What it hangs on, and what gets the focus back. Presses on it are left to it. */
  readonly trigger: RefObject<HTMLElement | null>;
  /** What it is placed at, when that is not the trigger but a word in it, say. */
  readonly anchor?: VirtualElement;
  /** Called on Escape, on a press outside, and when Tab leaves the panel. */
  readonly onClose: () => void;
  /** Only Escape and what is inside close it. */
  readonly isSticky?: boolean;
  readonly placement?: Placement;
  /** Pixels between the trigger and the panel. */
  readonly gap?: number;
  /** A fixed level, in place of the next one of the overlay stack. */
  readonly level?: number;
  /** The element that holds the panel; else the dialog around the trigger, else the page. */
  readonly container?: Element | null;
  /** The panel's look; a menu of its own width unless told. */
  readonly className?: string;
  readonly children: ReactNode;
}

const keep = (event: SyntheticEvent) => event.stopPropagation();

/** A row or form around the trigger would take what is done in the panel for its own: a click, a key, a submitted form. */
const KEEPS = {
  onClick: keep,
  onPointerDown: keep,
  onMouseDown: keep,
  onTouchStart: keep,
  onSubmit: keep,
  onKeyDown: (event: KeyboardEvent) => event.key !== 'Escape' && keep(event), // the topmost layer's own
};

/** Above its trigger a panel keeps its height: else the search field on top of it would move when the list gets shorter. */
const keepHeight: Middleware = {
  name: 'keepHeight',
  fn({ placement, rects, elements }) {
    const isAbove = placement.startsWith('top');
    if (isAbove && elements.floating.querySelector('input'))
      elements.floating.style.minHeight = `${rects.floating.height}px`;
    return {};
  },
};

/** A panel under its trigger, built anew at each opening, above all that was open before. */
export function Dropdown(props: DropdownProps) {
  if (!props.isOpen) return null;
  return props.level === undefined ? <StackedPanel {...props} /> : <Panel {...props} level={props.level} />;
}

function StackedPanel(props: DropdownProps) {
  return <Panel {...props} level={useOverlayZ()} />;
}

function Panel({
  id,
  label,
  trigger,
  anchor,
  onClose,
  isSticky = false,
  placement = 'bottom-start',
  gap = 4,
  level,
  container,
  className = 'tlm-menu',
  children,
}: DropdownProps & { readonly level: number }) {
  const panel = useRef<HTMLDivElement>(null);
  // Inside the dialog, or screen readers would not find it there.
  const [host] = useState(() => container ?? trigger.current?.closest('[aria-modal="true"]') ?? document.body);
  const { floatingStyles, refs } = useFloating({
    placement,
    strategy: 'fixed',
    transform: false, // the panel's entrance moves it by a transform of its own
    elements: { reference: anchor ?? trigger.current },
    middleware: [
      offset(gap),
      flip({ padding: 8 }),
      // Where there is room neither below nor above, a tall panel lies over its trigger.
      shift({ padding: 8, crossAxis: true, limiter: limitShift() }),
      keepHeight,
    ],
    whileElementsMounted: autoUpdate,
  });
  useEscape(onClose, level);
  const onPressOutside = (press: MouseEvent) => {
    usedPresses.add(press); // the dialog below stays
    if (!isSticky) onClose();
  };
  useClickOutside(panel, onPressOutside, trigger);

  useLayoutEffect(() => {
    const element = panel.current!;
    refs.setFloating(element);
    rememberOpener(element, trigger.current);
    const hadFocus = document.activeElement !== document.body; // nobody had it when the pointer alone opened this
    return () => {
      if (hadFocus || document.activeElement !== document.body) giveFocusBack(element);
    };
  }, [refs, trigger]);

  const leave = () => {
    trigger.current?.focus();
    if (!isSticky) onClose();
  };

  return createPortal(
    <div role="presentation" className="contents" {...KEEPS}>
      <FocusGuard onFocus={leave} />
      <div
        ref={panel}
        id={id}
        role={label && 'dialog'}
        aria-label={label}
        className={`tlm-dropdown ${className}`}
        style={{ ...floatingStyles, zIndex: level }}
      >
        {children}
      </div>
      <FocusGuard onFocus={leave} />
    </div>,
    host,
  );
}
