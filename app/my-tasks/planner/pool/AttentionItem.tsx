import type { ReactNode } from 'react';

interface AttentionItemProps {
  readonly label: string;
  readonly sublabel?: ReactNode;
  /** Of the dot. */
  readonly color?: string;
  /** None where the person can't go there. */
  readonly onClick?: (() => void) | undefined;
}

/** One line of an attention list. */
export function AttentionItem({ label, sublabel, color = '#9ca3af', onClick }: AttentionItemProps) {
  const content = (
    <>
      <i className="tlm-dot flex-none" style={{ color }} />
      <span className="min-w-0 flex-1 truncate font-medium">{label}</span>
      {sublabel && <span className="max-w-40 flex-none truncate text-11 text-ink-3">{sublabel}</span>}
    </>
  );
  const className = 'plan-card flex w-full items-center gap-2 text-12';
  if (!onClick) return <div className={className}>{content}</div>;
  return (
    <button type="button" className={className} onClick={onClick}>
      {content}
    </button>
  );
}
