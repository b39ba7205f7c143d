import { createContext, useEffect, useState, type ReactNode } from 'react';

/** In how many milliseconds the layers within disappear; undefined while they are open. */
export const FadingMs = createContext<number | undefined>(undefined);

interface FadeOutProps {
  readonly isOpen: boolean;
  readonly ms: number;
  /** A dialog, or another layer over the page. */
  readonly children: ReactNode;
}

/**
 * Lets a dialog fade out when it closes, out of the way of clicks and keys. Each opening draws it anew, so what has to
 * outlive the closing is state of the component around this one.
 */
export function FadeOut({ isOpen, ms, children }: FadeOutProps) {
  const [wasOpen, setWasOpen] = useState(false);
  const [openings, setOpenings] = useState(0);
  const [isFading, setIsFading] = useState(false);
  if (isOpen !== wasOpen) {
    setWasOpen(isOpen);
    setIsFading(!isOpen);
    if (isOpen) setOpenings(openings + 1);
  }
  useEffect(() => {
    if (!isFading) return;
    const isStill = window.matchMedia('(prefers-reduced-motion: reduce)').matches;
    const timer = setTimeout(() => setIsFading(false), isStill ? 0 : ms);
    return () => clearTimeout(timer);
  }, [isFading, ms]);

  if (!isOpen && !isFading) return null;
  return (
    <FadingMs key={openings} value={isOpen ? undefined : ms}>
      {children}
    </FadingMs>
  );
}
