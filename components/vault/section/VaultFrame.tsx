import { ChevronDown, ChevronUp, ShieldCheck } from 'lucide-react';
import { useId, useLayoutEffect, useRef, type ReactNode } from 'react';
import type { VaultSectionProps } from '#components/files/viewer/viewerDock.ts';
import { useSteadyHeight } from './useSteadyHeight.ts';

interface VaultFrameProps extends Pick<VaultSectionProps, 'isExpanded' | 'onToggle'> {
  /** How the vault stands, where it is not open. */
  readonly note?: string;
  readonly badge?: string | false;
  /** What it will show is on its way. */
  readonly isLoading?: boolean;
  readonly children: ReactNode;
}

/** A bar over the lower edge of the viewer, and what unfolds below it. */
export function VaultFrame({ isExpanded, onToggle, note, badge, isLoading = false, children }: VaultFrameProps) {
  const bodyId = useId();
  const body = useSteadyHeight(isLoading);
  const frame = useRef<HTMLElement>(null);
  const Arrow = isExpanded ? ChevronDown : ChevronUp;

  // The button that led on ("Unlock Vault") has gone with the focus.
  useLayoutEffect(() => {
    if (document.activeElement === document.body) frame.current!.focus({ preventScroll: true });
  });

  return (
    <section
      ref={frame}
      tabIndex={-1}
      aria-label="Secure Vault"
      className="outline-none sticky bottom-0 z-[1100] flex max-h-[min(70dvh,calc(100dvh-255px))] low:max-h-[60dvh] flex-none flex-col bg-surface shadow-[0_-1px_0_var(--tlm-line),0_-12px_32px_-16px_#1b1f2e52]"
    >
      <button
        type="button"
        aria-expanded={isExpanded}
        aria-controls={bodyId}
        className="flex h-12 flex-none items-center gap-2 px-6 text-left text-14 font-semibold -outline-offset-2 max-md:px-4"
        onClick={() => onToggle(!isExpanded)}
      >
        <ShieldCheck className="tlm-i text-ink-3" />
        <span className="truncate">
          Secure Vault
          {note && <span className="font-medium text-ink-2"> ({note})</span>}
        </span>
        {badge && <span className="tlm-badge">{badge}</span>}
        <Arrow className="tlm-i ml-auto text-ink-3" />
      </button>
      <div
        ref={body}
        id={bodyId}
        hidden={!isExpanded}
        className="tlm-scrollbar max-h-100 min-h-0 overflow-y-auto overscroll-contain border-t border-line max-md:max-h-[50dvh]"
      >
        {children}
      </div>
    </section>
  );
}
