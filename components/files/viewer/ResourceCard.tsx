/*
 * The frame around an entry: a header with icon, title, optional actions and a close button, above
 * content from the caller. It grows no higher than its parent and cuts off what overflows, so long
 * content must scroll by itself.
 */
import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';

interface ResourceCardProps {
  readonly icon: ReactNode;
  readonly title: string;
  /** Buttons before the one that closes. */
  readonly actions?: ReactNode;
  /**
   * Without it the header has no close button.
   */
  readonly onClose?: () => void;
  readonly className?: string;
  readonly children: ReactNode;
}

/** What every entry of the viewer lies in: a bar with its name, and the entry below. */
export function ResourceCard({ icon, actions, onClose, className = '', children, ...props }: ResourceCardProps) {
  // Cleaned once for heading and tooltip; the heading is cut after two lines, the tooltip holds
  // the whole name.
  const title = withoutDirectionMarks(props.title);
  return (
    <section
      className={`flex max-h-full min-h-0 flex-col overflow-hidden rounded-card bg-raised shadow-modal ${className}`}
    >
      <header className="flex min-h-12 flex-none items-center gap-2 border-b border-line py-2 pr-2 pl-4 text-ink-3">
        {icon}
        <h2 className="line-clamp-2 flex-1 text-14 font-semibold wrap-anywhere text-ink" title={title}>
          {title}
        </h2>
        {actions}
        {onClose && (
          <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Close" onClick={onClose}>
            <X className="tlm-i" />
          </button>
        )}
      </header>
      {children}
    </section>
  );
}
