import type { KeyboardEvent, PointerEvent } from 'react';

/** Pixels that an arrow key moves it. */
const STEP = 10;

interface ResizeEdgeProps {
  readonly label: string;
  /** All in pixels. */
  readonly width: number;
  readonly min: number;
  readonly max: number;
  readonly onResize: (width: number) => void;
  /** The person is done with it. */
  readonly onResized: (width: number) => void;
}

/** The right edge of the box around it, which is dragged, or moved with the arrow keys, to make the box wider. */
export function ResizeEdge({ label, width, min, max, onResize, onResized }: ResizeEdgeProps) {
  const within = (wanted: number) => Math.round(Math.min(max, Math.max(min, wanted)));
  const isHeld = ({ currentTarget, pointerId }: PointerEvent) => currentTarget.hasPointerCapture(pointerId);

  function onKeyDown(event: KeyboardEvent) {
    const wanted = { ArrowLeft: width - STEP, ArrowRight: width + STEP, Home: min, End: max }[event.key];
    if (wanted === undefined) return;
    event.preventDefault();
    onResize(within(wanted));
    onResized(within(wanted));
  }

  return (
    // A separator that moves takes the focus and the keys.
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
    <div
      role="separator"
      aria-orientation="vertical"
      aria-label={label}
      aria-valuenow={width}
      aria-valuemin={min}
      aria-valuemax={max}
      // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
      tabIndex={0}
      className="tlm-resize-edge"
      onKeyDown={onKeyDown}
      onPointerDown={(event) => {
        if (event.button !== 0) return;
        event.preventDefault(); // no text is selected, and the focus stays where it is
        event.currentTarget.setPointerCapture(event.pointerId);
      }}
      onPointerMove={(event) => {
        const { left } = event.currentTarget.parentElement!.getBoundingClientRect();
        if (isHeld(event)) onResize(within(event.clientX - left));
      }}
      onLostPointerCapture={() => onResized(width)}
    >
      <i />
    </div>
  );
}
