import { useEffect, useState } from 'react';
import { debounce } from '#ui/hooks/debounce.ts';

const PAUSE_MS = 500;
const SHOWN_MS = 2000;
/** Pixels. */
const NEAR_END = 300;

interface EndNoticeProps {
  readonly text: string;
  /** For lists that have no pages: also far from their end. */
  readonly isEverywhere?: boolean;
}

/** Says for a moment that the list ends here, to who scrolls there. */
export function EndNotice({ text, isEverywhere = false }: EndNoticeProps) {
  const [isShown, setIsShown] = useState(false);

  useEffect(() => {
    let hiding: ReturnType<typeof setTimeout> | undefined;
    const look = debounce(() => {
      const left = document.documentElement.scrollHeight - window.scrollY - window.innerHeight;
      if (left >= NEAR_END && !isEverywhere) return;
      clearTimeout(hiding);
      setIsShown(true);
      hiding = setTimeout(() => setIsShown(false), SHOWN_MS);
    }, PAUSE_MS);
    window.addEventListener('scroll', look, { passive: true });
    return () => {
      window.removeEventListener('scroll', look);
      look.cancel();
      clearTimeout(hiding);
    };
  }, [isEverywhere]);

  return (
    <div
      role="status"
      className="pointer-events-none fixed inset-x-0 bottom-[calc(var(--app-bottom-offset,0px)+16px)] z-10 flex justify-center"
    >
      {isShown && <span className="rounded-control bg-raised px-3 py-2 text-12 text-ink-2 shadow-pop">{text}</span>}
    </div>
  );
}
