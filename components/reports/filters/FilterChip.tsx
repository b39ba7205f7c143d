/*
 * Draws a chosen entry as a pill: an avatar or a client's mark, the name, and a button to take it
 * out. It changes no filter itself; the caller does that in onRemove.
 */
import { X } from 'lucide-react';
import type { Client } from '#core/records/client.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { ClientMark } from '../../clients/ClientMark.tsx';
import { type AvatarPerson, UserAvatar } from '../../people/UserAvatar.tsx';

interface FilterChipProps {
  /**
   * Shown cut off when long, in full in the tooltip, and read out by the button as "Remove
   * Kestrel".
   */
  readonly label: string;
  /** Either a person or the colour of a client. */
  readonly user?: AvatarPerson;
  /**
   * Not looked at when user is given. Left out, it becomes null, and the mark is still drawn.
   */
  readonly color?: Client['color'];
  readonly onRemove: () => void;
}

/** One chosen entry of a filter. */
export function FilterChip({ label, user, color = null, onRemove }: FilterChipProps) {
  return (
    <span className="inline-flex h-7 items-center gap-1.5 rounded-full bg-fill pr-0.5 pl-2 text-12">
      {user ? <UserAvatar user={user} size="xs" showTooltip={false} aria-hidden /> : <ClientMark color={color} />}
      <HoverTooltip text={label} className="max-w-40 truncate">
        {label}
      </HoverTooltip>
      <button
        type="button"
        className="tlm-btn btn-ghost btn-icon btn-sm rounded-full"
        aria-label={`Remove ${label}`}
        onClick={onRemove}
      >
        <X className="tlm-i tlm-i-12" />
      </button>
    </span>
  );
}
