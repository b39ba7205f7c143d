import type { LucideIcon } from 'lucide-react';
import { Link } from 'react-router';

interface Offered {
  readonly label: string;
  readonly Icon?: LucideIcon;
  /** What is done cannot be undone. */
  readonly isDanger?: boolean;
  /** What it leads to, below its label. */
  readonly hint?: string;
  /** Why it can't be done now. The entry stays, and says so. */
  readonly refusal?: string | undefined;
  /** It is what holds now. */
  readonly isCurrent?: boolean;
  /** Of its label, such as the badge that it stands for. */
  readonly className?: string | undefined;
}

/** What a menu offers: something to do, or a way to another page. */
export type MenuEntry = Offered &
  (
    | { readonly onPick: () => void; readonly to?: undefined }
    | { readonly to: string; readonly onPick?: (() => void) | undefined }
  );

/** An entry of a `Menu`. */
export function MenuItem({
  label,
  Icon,
  isDanger = false,
  hint,
  refusal,
  isCurrent,
  className = '',
  to,
  onPick,
}: MenuEntry) {
  const isRefused = refusal !== undefined;
  const look = isRefused ? 'cursor-default text-ink-3' : isDanger ? 'is-danger' : isCurrent ? 'is-current' : '';
  const shared = {
    role: 'menuitem',
    'aria-current': isCurrent,
    className: `tlm-menu-item ${look}`,
    children: (
      <>
        {Icon && <Icon className="tlm-i" />}
        {(refusal ?? hint) ? (
          <span className="min-w-0">
            {label} <small className="block text-11 text-ink-3">{refusal ?? hint}</small>
          </span>
        ) : (
          <span className={`min-w-0 truncate ${className}`}>{label}</span>
        )}
      </>
    ),
  } as const;
  if (isRefused) return <button type="button" aria-disabled {...shared} />;
  if (to === undefined) return <button type="button" {...shared} onClick={onPick} />;
  return <Link to={to} {...shared} onClick={onPick} />;
}
