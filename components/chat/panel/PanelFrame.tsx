import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';

/** Pixels that an arrow key moves the edge. */
const STEP = 16;

interface PanelFrameProps {
  /** Where this browser keeps the width; without it the panel fills its place. */
  readonly storageKey?: string | undefined;
  /** Pixels. */
  readonly width?: number;
  readonly minWidth?: number;
  readonly maxWidth?: number;
  readonly children: ReactNode;
}

/** The column of a chat, as wide as people drag its right edge. */
export function PanelFrame({
  storageKey,
  width: usual = 450,
  minWidth = 300,
  maxWidth = 800,
  children,
}: PanelFrameProps) {
  const panel = useRef<HTMLElement>(null);
  const [width, setWidth] = useState(() => readWidth(storageKey, minWidth, maxWidth) ?? usual);
  const isWide = useMediaQuery('(width >= 768px)');
  const isSized = storageKey !== undefined && isWide;

  const within = (pixels: number) => Math.min(maxWidth, Math.max(minWidth, Math.round(pixels)));
  function keep(pixels: number) {
    setWidth(pixels);
    try {
      localStorage.setItem(storageKey!, String(pixels));
    } catch {
      // Storage is full or refused: the width lasts as long as the panel.
    }
  }
  const dragged = (clientX: number) => within(clientX - panel.current!.getBoundingClientRect().left);

  const onKeyDown = (event: KeyboardEvent) => {
    const next = { ArrowLeft: width - STEP, ArrowRight: width + STEP, Home: minWidth, End: maxWidth }[event.key];
    if (next === undefined) return;
    event.preventDefault();
    keep(within(next));
  };

  return (
    <section
      ref={panel}
      aria-label="Conversation"
      className={`relative flex h-full min-h-0 flex-col bg-surface ${isSized ? 'max-w-full flex-none border-r border-line' : 'w-full min-w-0'}`}
      style={isSized ? { width } : undefined}
    >
      {children}
      {isSized && (
        <div
          role="separator"
          aria-label="Width of the conversation"
          aria-orientation="vertical"
          aria-valuenow={width}
          aria-valuemin={minWidth}
          aria-valuemax={maxWidth}
          // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- the arrow keys move it
          tabIndex={0}
          className="tlm-panel-edge"
          onKeyDown={onKeyDown}
          onPointerDown={(event) => {
            if (event.button !== 0) return;
            event.preventDefault(); // selects no text
            event.currentTarget.setPointerCapture(event.pointerId);
          }}
          onPointerMove={(event) => {
            if (event.currentTarget.hasPointerCapture(event.pointerId)) setWidth(dragged(event.clientX));
          }}
          onPointerUp={(event) => {
            if (event.currentTarget.hasPointerCapture(event.pointerId)) keep(dragged(event.clientX));
          }}
        />
      )}
    </section>
  );
}

function readWidth(storageKey: string | undefined, least: number, most: number): number | undefined {
  if (storageKey === undefined) return undefined;
  try {
    const width = Number.parseInt(localStorage.getItem(storageKey) ?? '', 10);
    return width >= least && width <= most ? width : undefined;
  } catch {
    return undefined;
  }
}
