/*
 * Keeps the drawer's width in the app state while it is being resized, writes it to browser
 * storage once that is done, and brings a stored width back on mount.
 */
import { useEffect } from 'react';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { CHAT_DRAWER_WIDTH_KEY } from '#core/navigation/drawers.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ResizeEdge } from '#ui/ResizeEdge.tsx';

const MIN = 280;
const MAX = 500;

/** The drawer's right edge, which makes the drawer wider. */
export function DrawerEdge() {
  const { state, setItem } = useAppContext();
  useEffect(() => {
    const stored = parseInt(readStored(CHAT_DRAWER_WIDTH_KEY) ?? '', 10);
    // With nothing stored, `parseInt('')` gives NaN, which fails both comparisons, as 900 fails
    // the second; the width in the state then stays.
    if (stored >= MIN && stored <= MAX) setItem('chatDrawerWidth', stored);
  }, [setItem]);

  return (
    <ResizeEdge
      label="Width of the chats"
      width={state.chatDrawerWidth}
      min={MIN}
      max={MAX}
      onResize={(width) => setItem('chatDrawerWidth', width)}
      onResized={(width) => writeStored(CHAT_DRAWER_WIDTH_KEY, String(width))}
    />
  );
}
