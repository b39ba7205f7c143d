import { type KeyboardEvent, type PointerEvent, useEffect, useState } from 'react';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { CHAT_DRAWER_WIDTH_KEY } from '#core/navigation/drawers.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

const MIN = 280;
const MAX = 500;
const KEY_STEP = 10;

/** The drawer's right edge, which is dragged, or moved with the arrow keys, to make the drawer wider. */
export function DrawerEdge() {
  const { state, setItem, getCurrentContext } = useAppContext();
  const [isResizing, setIsResizing] = useState(false);
  const width = state.chatDrawerWidth;

  useEffect(() => {
    const stored = parseInt(readStored(CHAT_DRAWER_WIDTH_KEY) ?? '', 10);
    if (stored >= MIN && stored <= MAX) setItem('chatDrawerWidth', stored);
  }, [setItem]);

  const resize = (wanted: number) => setItem('chatDrawerWidth', Math.round(Math.min(MAX, Math.max(MIN, wanted))));
  const remember = async () => writeStored(CHAT_DRAWER_WIDTH_KEY, String(await getCurrentContext('chatDrawerWidth')));

  function drag(event: PointerEvent<HTMLElement>) {
    if (event.button !== 0) return;
    event.preventDefault(); // no text is selected, and the focus stays where it is
    const left = event.currentTarget.parentElement!.getBoundingClientRect().left;
    const page = document.documentElement;
    const ending = new AbortController();
    const end = () => {
      ending.abort();
      page.classList.remove('is-resizing');
      setIsResizing(false);
      void remember();
    };
    page.classList.add('is-resizing');
    setIsResizing(true);
    const { signal } = ending;
    window.addEventListener('pointermove', ({ clientX }) => resize(clientX - left), { signal });
    window.addEventListener('pointerup', end, { signal });
    window.addEventListener('pointercancel', end, { signal });
  }

  function onKeyDown(event: KeyboardEvent) {
    const wanted = { ArrowLeft: width - KEY_STEP, ArrowRight: width + KEY_STEP, Home: MIN, End: MAX }[event.key];
    if (wanted === undefined) return;
    event.preventDefault();
    resize(wanted);
    void remember();
  }

  return (
    // A separator that moves takes the focus and the keys.
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
    <div
      role="separator"
      aria-orientation="vertical"
      aria-label="Width of the chats"
      aria-valuenow={width}
      aria-valuemin={MIN}
      aria-valuemax={MAX}
      // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
      tabIndex={0}
      className={`tlm-chats-edge ${isResizing ? 'is-resizing' : ''}`}
      onPointerDown={drag}
      onKeyDown={onKeyDown}
    >
      <i />
    </div>
  );
}
