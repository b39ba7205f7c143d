import { X } from 'lucide-react';
import { useState, type ElementType, type HTMLAttributes, type MouseEvent, type Ref, type RefObject } from 'react';
import { DEFAULT_USER_COLOR, getTextColor } from '#core/lib/colors.ts';
import { safeLink } from '#core/lib/links.ts';
import { getNameReduction } from '#core/lib/names.ts';
import { settings } from '#core/settings.ts';
import { isOnControl, TooltipBubble } from '#ui/overlay/TooltipBubble.tsx';

/** 16, 24, 32 and 40 pixels. */
export type AvatarSize = 'xs' | 'sm' | 'md' | 'lg';

export interface AvatarProps extends Omit<HTMLAttributes<HTMLElement>, 'color' | 'title'> {
  readonly ref?: Ref<HTMLElement>;
  readonly name?: string | null;
  readonly imageUrl?: string | null;
  readonly color?: string | null;
  readonly textColor?: string;
  readonly size?: AvatarSize;
  /** The name's initials; else all of it, as for "+3". */
  readonly reducted?: boolean;
  /** Shown under the avatar, in place of the name, while the pointer is over it. */
  readonly title?: string;
  readonly showTooltip?: boolean;
  /** Says that a click takes the person away. */
  readonly removeOnClick?: boolean;
}

/** A person as a round picture, or as initials on their colour; with an `onClick` it is a button. */
export function Avatar({
  name,
  imageUrl,
  color,
  textColor,
  size = 'md',
  reducted = true,
  title,
  showTooltip = true,
  removeOnClick = false,
  className = '',
  style,
  onMouseEnter,
  onMouseLeave,
  ...attributes
}: AvatarProps) {
  const [hasFailed, setHasFailed] = useState(false);
  const [hovered, setHovered] = useState<RefObject<HTMLElement>>();
  const picture = hasFailed ? undefined : addressOf(imageUrl?.trim() ?? '');
  const ground = color?.trim() ? color : DEFAULT_USER_COLOR;
  const text = title ?? name ?? '';

  const isButton = attributes.onClick !== undefined;
  const Element = (isButton ? 'button' : 'span') as ElementType;
  const label = isButton && removeOnClick ? `Remove ${name}` : text;

  return (
    <Element
      type={isButton ? 'button' : undefined}
      onMouseDownCapture={(event: MouseEvent) => isOnControl(event) && setHovered(undefined)}
      {...attributes}
      className={`tlm-avatar avatar-${size} ${className}`}
      style={picture ? style : { backgroundColor: ground, color: textColor ?? getTextColor(ground), ...style }}
      onMouseEnter={(event: MouseEvent<HTMLElement>) => {
        setHovered({ current: event.currentTarget });
        onMouseEnter?.(event);
      }}
      onMouseLeave={(event: MouseEvent<HTMLElement>) => {
        setHovered(undefined);
        onMouseLeave?.(event);
      }}
    >
      {picture ? (
        <img src={picture} alt={label} onError={() => setHasFailed(true)} />
      ) : (
        <span {...(label && { role: 'img', 'aria-label': label })}>{reducted ? getNameReduction(name) : name}</span>
      )}
      {removeOnClick && (
        <span className="avatar-remove">
          <X className="tlm-i tlm-i-14" />
        </span>
      )}
      {hovered && showTooltip && text && <TooltipBubble anchor={hovered} text={text} isBelow />}
    </Element>
  );
}

/** The server names a picture that it keeps by the path there. What is no address of a picture counts as none. */
function addressOf(picture: string): string | undefined {
  if (/^\/(?!\/)/.test(picture)) return settings.API_BASE + picture;
  return /^(?:blob:|data:image\/)/i.test(picture) ? picture : safeLink(picture);
}
