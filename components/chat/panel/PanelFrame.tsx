/*
 * Lays out the column around a chat and owns its width, which starts from the browser's storage
 * and follows the resize edge. The edge changes the state while it is dragged and writes to
 * storage through its separate `onResized` callback. File drops are handled on the same element,
 * so they work over everything inside it.
 */
import './conversation.css';
import { type ReactNode, useState } from 'react';
import { DropHint } from '#components/files/upload/DropHint.tsx';
import { useFileDrop } from '#components/files/upload/useFileDrop.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import { ResizeEdge } from '#ui/ResizeEdge.tsx';

interface PanelFrameProps {
  /** Where this browser keeps the width; without it the panel fills its place. */
  readonly storageKey?: string | undefined;
  /** Pixels. */
  readonly width?: number;
  readonly minWidth?: number;
  readonly maxWidth?: number;
  /** Takes the files that are dropped anywhere on the chat. */
  readonly onFiles?: ((files: readonly File[]) => void) | undefined;
  readonly children: ReactNode;
}

/** The column of a chat, as wide as people drag its right edge. */
export function PanelFrame({
  storageKey,
  width: usual = 450,
  minWidth = 300,
  maxWidth = 800,
  onFiles,
  children,
}: PanelFrameProps) {
  // A missing or unreadable value parses to NaN, which fails both comparisons and gives the usual
  // width. So does one out of range: with the defaults, 640 is kept but 900 becomes 450.
  const [width, setWidth] = useState(() => {
    const stored = parseInt((storageKey && readStored(storageKey)) ?? '', 10);
    return stored >= minWidth && stored <= maxWidth ? stored : usual;
  });
  const { isDraggedOver, dropProps } = useFileDrop((files) => onFiles?.(files));
  const isWide = useMediaQuery('(width >= 768px)');
  // On narrow screens the width is not applied but stays in state, so it is back once the window
  // is wide again.
  const isSized = storageKey !== undefined && isWide;
  const place = isSized ? 'max-w-full flex-none border-r border-line' : 'w-full min-w-0';
  return (
    <div
      role="group"
      aria-label="Conversation"
      className={`relative flex h-full min-h-0 flex-col bg-surface ${place}`}
      style={isSized ? { width } : undefined}
      {...(onFiles && dropProps)}
    >
      {children}
      {isDraggedOver && <DropHint className="inset-2 z-10" />}
      {isSized && (
        <ResizeEdge
          label="Width of the conversation"
          width={width}
          min={minWidth}
          max={maxWidth}
          onResize={setWidth}
          onResized={(set) => writeStored(storageKey, String(set))}
        />
      )}
    </div>
  );
}
