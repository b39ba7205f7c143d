import type { CSSProperties } from 'react';

interface CountBadgeProps {
  readonly str: string | number;
  /** Laid over its own look. */
  readonly style?: CSSProperties;
}

/** A small count, such as of unread messages. */
export function CountBadge({ str, style }: CountBadgeProps) {
  return (
    <span className="tlm-count is-quiet ml-1 font-medium" style={style}>
      {str}
    </span>
  );
}
