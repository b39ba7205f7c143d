/*
 * Lets people pick open projects by coloured chips, and offers a separate button that shows or
 * hides them. Neither component keeps the choice: `chosen` and `isOpen` come from the caller, and
 * each press hands a complete new list of ids to `onChange`. Projects, the user's role and the
 * dark mode are read from the store.
 */
import { ChevronDown, ListFilter } from 'lucide-react';
import { useMemo } from 'react';
import { DEFAULT_CLIENT_COLOR, getTextColor, lightenColor } from '#core/lib/colors.ts';
import { formatClientProjectTitle, shortProjectName } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';
import { START_STATE } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { AvatarSkeleton } from '../../people/AvatarSkeleton.tsx';

interface ProjectFilterProps {
  /** Empty for all. */
  readonly chosen: readonly Project['id'][];
  /**
   * Gets the whole new choice and not the difference; an empty list lifts the filter.
   */
  readonly onChange: (chosen: readonly Project['id'][]) => void;
  readonly isOpen: boolean;
}

/** Opens and closes the `ProjectFilter`, wherever that stands. */
export function ProjectFilterButton({
  chosen,
  isOpen,
  onToggle,
}: Pick<ProjectFilterProps, 'chosen' | 'isOpen'> & { readonly onToggle: () => void }) {
  // The two states are independent: `aria-pressed` says that a filter is in force, `aria-expanded`
  // that the chips are shown. A closed filter can still be narrowing the list.
  return (
    <button
      type="button"
      className="tlm-btn btn-ghost flex-none"
      aria-pressed={chosen.length > 0}
      aria-expanded={isOpen}
      onClick={onToggle}
    >
      <ListFilter className="tlm-i" />
      <span className="max-md:sr-only @max-[640px]:sr-only">
        Filter by Project{chosen.length > 0 && ` (${chosen.length} selected)`}
      </span>
      <ChevronDown className={`tlm-i transition-transform ${isOpen ? 'rotate-180' : ''}`} />
    </button>
  );
}

/** Narrows a list to the tasks of some open projects. */
export function ProjectFilter({ chosen, onChange, isOpen }: ProjectFilterProps) {
  const isDark = useSelect('dark', Boolean);
  const isGuest = useSelect('userData', (user) => user?.role === 'guest_user');
  const all = useSelect('projects', (projects) => projects);
  // Compares identity and not length: the store's first array means that no projects have come
  // yet, while any other empty array is a real answer and leads to the notice below.
  const isLoading = all === START_STATE.projects;
  const open = useMemo(() => all.filter(({ status }) => status === 'open').toSorted(byClient), [all]);
  // When closed with a choice in force, the group still renders, but only with the button that
  // clears it.
  if (!isOpen && chosen.length === 0) return null;

  // A plain press replaces the choice, and one with Ctrl or Cmd adds or removes a single project.
  // With a and b chosen, a plain press on b leaves b alone, while Ctrl and b leaves a. A plain
  // press on the only chosen project keeps it.
  const press = (id: Project['id'], isAdding: boolean) => {
    if (!isAdding) onChange([id]);
    else onChange(chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id]);
  };
  // Guests get no client colours; their chips are styled by classes instead. For others an
  // unchosen chip is lightened, except in the default colour, where just the outline tells the two
  // states apart. The text colour is worked out from the background that is really painted, so it
  // has to come after the lightening.
  const styleOf = ({ client_color }: Project, isChosen: boolean) => {
    if (isGuest) return undefined;
    const color = client_color || DEFAULT_CLIENT_COLOR;
    if (isChosen || color === DEFAULT_CLIENT_COLOR) return { backgroundColor: color, color: getTextColor(color) };
    const backgroundColor = lightenColor(color, 0.5, isDark);
    return { backgroundColor, color: getTextColor(backgroundColor) };
  };
  return (
    <div role="group" aria-label="Filter by Project" className="flex flex-wrap items-center gap-1.5 py-2">
      {isOpen &&
        open.length === 0 &&
        (isLoading ? (
          <AvatarSkeleton width="100%" height={40} />
        ) : (
          <span className="text-12 text-ink-3">No open projects</span>
        ))}
      {isOpen &&
        open.map((project) => {
          const isChosen = chosen.includes(project.id);
          return (
            <HoverTooltip
              key={project.id}
              text={formatClientProjectTitle(project.client_name, project.name, ' — ')}
              className="inline-flex"
            >
              <button
                type="button"
                className={`tlm-target h-6 max-w-[8em] truncate rounded-chip px-2 text-11 font-semibold ${isChosen ? 'outline-2 outline-offset-1 outline-primary-ink' : ''} ${isGuest ? (isChosen ? 'bg-primary-tint text-primary-ink' : 'bg-fill-strong text-ink-2') : ''}`}
                style={styleOf(project, isChosen)}
                aria-pressed={isChosen}
                onClick={(event) => press(project.id, event.ctrlKey || event.metaKey)}
              >
                {shortProjectName(project)}
              </button>
            </HoverTooltip>
          );
        })}
      {chosen.length > 0 && (
        <button
          type="button"
          className="tlm-target ml-1 text-12 text-primary-ink hover:underline"
          onClick={() => onChange([])}
        >
          Clear project filter
        </button>
      )}
    </div>
  );
}

/**
 * Projects without a client name compare as an empty string and so come first; equal clients are
 * ordered by the project's name.
 */
const byClient = (one: Project, other: Project) =>
  (one.client_name ?? '').localeCompare(other.client_name ?? '') || one.name.localeCompare(other.name);
