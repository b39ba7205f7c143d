import { getTextColor } from '#core/lib/colors.ts';
import { getNameReduction } from '#core/lib/names.ts';
import type { AvatarSize } from './Avatar.tsx';

interface InitialsAvatarProps {
  readonly name: string;
  readonly color: string;
  readonly textColor?: string;
  readonly size?: AvatarSize;
  /** The name's initials; else all of it. */
  readonly reducted?: boolean;
}

/** A company as its initials on an octagon. */
export function InitialsAvatar({
  name,
  color,
  textColor = getTextColor(color),
  size = 'md',
  reducted = true,
}: InitialsAvatarProps) {
  return (
    <span className={`tlm-avatar client-avartar avatar-${size}`} style={{ backgroundColor: color, color: textColor }}>
      {reducted ? getNameReduction(name) : name}
    </span>
  );
}
