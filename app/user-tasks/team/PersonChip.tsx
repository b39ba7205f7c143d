/*
 * Draws one person as a toggle button with an avatar, a badge and the total of their tasks. It
 * holds no state: the parent says whether it is selected and what a click does. There is room for
 * one badge, so urgent tasks take it, and those due today show only when nothing is urgent.
 */
import { Avatar } from '#components/people/Avatar.tsx';
import { DEFAULT_USER_COLOR, getTextColor, lightenColor } from '#core/lib/colors.ts';
import type { CompanyUser } from '#core/records/person.ts';

interface PersonChipProps {
  readonly user: Pick<CompanyUser, 'name' | 'color'> &
    Partial<Pick<CompanyUser, 'task_stats' | 'image_url' | 'avatar_url'>>;
  readonly selected: boolean;
  readonly dark: boolean;
  readonly avatarClassName?: string;
  readonly fallbackName?: string;
  readonly onClick: () => void;
}

/** Somebody of the team, with how much they have to do. Pale while they are not chosen. */
export function PersonChip({ user, selected, dark, avatarClassName = '', fallbackName, onClick }: PersonChipProps) {
  // Missing figures count as zero and zeros are not drawn, so somebody without stats is just an
  // avatar.
  const { total = 0, urgent = 0, today = 0 } = user.task_stats ?? {};
  // Trimmed for the test, so a colour of nothing but spaces falls back as well.
  const color = user.color?.trim() ? user.color : DEFAULT_USER_COLOR;
  // The text colour is derived from this ground, not from the person's own colour, so it follows
  // the paler shade.
  const ground = selected ? color : lightenColor(color, 0.5, dark);
  return (
    <button
      type="button"
      aria-pressed={selected}
      className={`relative flex h-15 w-12 flex-none flex-col items-center gap-1 rounded-control pt-1 text-11 hover:bg-fill ${selected ? 'font-semibold text-ink' : 'text-ink-3'}`}
      onClick={onClick}
    >
      <Avatar
        name={user.name || fallbackName}
        imageUrl={user.image_url || user.avatar_url}
        color={ground}
        textColor={getTextColor(ground)}
        className={avatarClassName}
      />
      {urgent > 0 ? (
        <span className={`${BADGE} bg-danger`} title={`${urgent} urgent (overdue, due today, or high/urgent priority)`}>
          {urgent}
        </span>
      ) : (
        today > 0 && (
          <span className={`${BADGE} bg-warning text-[#303030]`} title={`${today} due today`}>
            {today}
          </span>
        )
      )}
      {total > 0 && <span>{total}</span>}
    </button>
  );
}

/**
 * May stand below its use, as it is read only when the chip renders, after the module has run.
 */
const BADGE = 'tlm-count absolute top-6 left-8 h-4! min-w-4! px-1! text-[9px]! leading-4! ring-2 ring-canvas';
