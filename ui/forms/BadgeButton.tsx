import type { ComponentProps } from 'react';

interface BadgeButtonProps extends ComponentProps<'button'> {
  /** Where one of several is in force. */
  readonly isChosen?: boolean;
}

/** A small choice that looks like a tag. */
export const BadgeButton = ({ isChosen, ...button }: BadgeButtonProps) => (
  <button
    {...button}
    type="button"
    aria-pressed={isChosen}
    className={`tlm-badge h-6! cursor-pointer pointer-coarse:h-10! pointer-coarse:px-2.5! ${isChosen ? 'badge-primary font-semibold! ring-1 ring-current ring-inset' : 'hover:text-ink'}`}
  />
);
