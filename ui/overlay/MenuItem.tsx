import type { LucideIcon } from 'lucide-react';
import { type ComponentProps, useId } from 'react';
import { Link } from 'react-router';

interface Offered {
  readonly label: string;
  readonly Icon?: LucideIcon;
  /** What is done cannot be undone. */
  readonly isDanger?: boolean;
  /** Why it can't be done now. The entry stays, and says so. */
  readonly refusal?: string | undefined;
}

/** What a menu offers: something to do, or a way to another page. */
export type MenuEntry = Offered &
  (
    | { readonly onPick: () => void; readonly to?: undefined }
    | { readonly to: string; readonly onPick?: (() => void) | undefined }
  );

/** An entry of a `Menu`. */
export function MenuItem({ label, Icon, isDanger = false, refusal, to, onPick }: MenuEntry) {
  const reasonId = useId();
  const shared = {
    role: 'menuitem',
    className: `tlm-menu-item ${isDanger ? 'is-danger' : ''}`,
    children: (
      <>
        {Icon && <Icon className="tlm-i" />}
        <span className="min-w-0 truncate">{label}</span>
      </>
    ),
  } satisfies ComponentProps<'a'>;
  if (refusal !== undefined) {
    return (
      <button
        type="button"
        role="menuitem"
        className="tlm-menu-item cursor-default text-ink-3"
        aria-label={label}
        aria-describedby={reasonId}
        aria-disabled
      >
        {Icon && <Icon className="tlm-i mt-0.5 self-start" />}
        <span className="min-w-0">
          {label}
          <span id={reasonId} className="block text-11">
            {refusal}
          </span>
        </span>
      </button>
    );
  }
  return to === undefined ? (
    <button type="button" {...shared} onClick={onPick} />
  ) : (
    <Link to={to} {...shared} onClick={onPick} />
  );
}
