/*
 * Lists the open projects under their clients with checkboxes, and shows the chosen ones below as
 * chips that can be removed. The selection belongs to the parent: a click works out a new list of
 * ids and passes it to onChoose. Only the filter text and the scroll box are kept here. The groups
 * and the filter become flat lines through chooserLines, and LongList draws them with lineOf.
 */
import { X } from 'lucide-react';
import { useMemo, useState } from 'react';
import { ClientMark } from '#components/clients/ClientMark.tsx';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import type { Project } from '#core/records/project.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { type ChooserLine, chooserLines, type ClientProjects, type openByClient, toggleAll } from './chooserLines.ts';

interface ProjectChooserProps {
  /**
   * All groups, unfiltered; the filter is applied in here.
   */
  readonly groups: ReturnType<typeof openByClient>;
  /** Ids, in the order in which they were ticked. */
  readonly chosen: readonly Project['id'][];
  /**
   * Receives the whole new selection, not just what was added or removed.
   */
  readonly onChoose: (chosen: readonly Project['id'][]) => void;
  /** What the dialog scrolls in on phones. */
  readonly dialogBox: HTMLElement | null;
}

const LINE = 'flex cursor-pointer items-center gap-2.5 rounded-[6px] px-2 hover:bg-fill';

/** Ticks open projects, one by one or all that are shown of a client. */
export function ProjectChooser({ groups, chosen, onChoose, dialogBox }: ProjectChooserProps) {
  const [filter, setFilter] = useState('');
  // State instead of a ref, because LongList needs the element, which exists only after the first
  // render.
  const [ownBox, setOwnBox] = useState<HTMLElement | null>(null);
  // Decides the row height and which box scrolls. The width has to agree with the md: classes,
  // which give the list its own scrolling from there on.
  const isPhone = useMediaQuery('(width < 48rem)');
  const lines = useMemo(() => chooserLines(groups, filter), [groups, filter]);
  // For quick lookups only; the array stays the source of the order.
  const shown = useMemo(() => new Set(chosen), [chosen]);
  // Taken from all groups and not from the filtered lines, so a chip stays while its project is
  // filtered out. The chips follow the order of the groups, not that of ticking, and a chosen id
  // that is no longer offered gets no chip and isn't counted.
  const selected = groups.flatMap(({ entries }) =>
    entries.flatMap(({ project }) => (shown.has(project.id) ? project : [])),
  );

  // With p1 and p2 chosen, toggling p1 leaves p2, and toggling p3 gives p1, p2, p3. A new array is
  // made each time, as the parent's is readonly.
  const toggle = (id: Project['id']) =>
    onChoose(shown.has(id) ? chosen.filter((other) => other !== id) : [...chosen, id]);
  // Only client lines have a projects field, which tells the two kinds apart. That field holds
  // just what the filter kept, so ticking a client leaves its hidden projects alone.
  const lineOf = (line: ChooserLine) =>
    'projects' in line ? (
      <ClientLine client={line} chosen={shown} onToggle={() => onChoose(toggleAll(chosen, line))} />
    ) : (
      <label className={`${LINE} h-full pl-8.5`}>
        <Checkbox checked={shown.has(line.id)} onChange={() => toggle(line.id)} />
        <ProjectBadge project={line} className="min-w-8.5" />
        <span className="truncate" title={line.name}>
          {line.name}
        </span>
      </label>
    );

  return (
    <>
      <TextInput
        aria-label="Filter projects"
        placeholder="Filter projects…"
        value={filter}
        onChange={({ target }) => setFilter(target.value)}
        onKeyDown={(event) => {
          if (event.key === 'Enter') event.preventDefault(); // it would send the invitation
        }}
      />
      <div ref={setOwnBox} className="tlm-scrollbar my-2.5 min-h-40 flex-1 md:overflow-y-auto">
        {lines.length === 0 ? (
          <p className="p-2 text-ink-3">No matches.</p>
        ) : (
          <LongList label="Projects" items={lines} rowHeight={isPhone ? 44 : 34} box={isPhone ? dialogBox : ownBox}>
            {lineOf}
          </LongList>
        )}
      </div>
      {selected.length > 0 && (
        <div className="flex flex-none items-center gap-2 border-t border-line pt-3">
          <div
            tabIndex={-1}
            className="tlm-scrollbar flex max-h-31 min-w-0 flex-wrap gap-1.5 overflow-y-auto outline-none"
          >
            {selected.map((project) => (
              <span
                key={project.id}
                className="flex h-7 max-w-full min-w-0 items-center gap-1.5 rounded-[6px] bg-fill px-1 text-12"
              >
                <ProjectBadge project={project} />
                <span className="max-w-40 truncate" title={project.name}>
                  {project.name}
                </span>
                <button
                  ref={passFocusOn}
                  type="button"
                  aria-label={`Remove ${project.name}`}
                  className="tlm-target grid size-5 flex-none place-items-center rounded-chip text-ink-3 hover:text-ink"
                  onClick={() => toggle(project.id)}
                >
                  <X className="tlm-i tlm-i-12" />
                </button>
              </span>
            ))}
          </div>
          <small role="status" className="flex-none text-12 text-ink-3">
            {selected.length} selected
          </small>
        </div>
      )}
    </>
  );
}

interface ClientLineProps {
  readonly client: ClientProjects;
  readonly chosen: ReadonlySet<Project['id']>;
  readonly onToggle: () => void;
}

function ClientLine({ client: { title, color, projects }, chosen, onToggle }: ClientLineProps) {
  // Counts among the shown projects only. Of two shown, one chosen gives the mixed state and two
  // give a tick. The list is never empty here, since chooserLines drops clients without a match;
  // otherwise 0 of 0 would look ticked.
  const count = projects.filter(({ id }) => chosen.has(id)).length;
  // A client in the default color is passed on as one without a color.
  return (
    <label className={`${LINE} h-full font-semibold`}>
      <Checkbox
        checked={count === projects.length}
        indeterminate={count > 0 && count < projects.length}
        onChange={onToggle}
      />
      <ClientMark color={color === DEFAULT_CLIENT_COLOR ? null : color} />
      <span className="truncate" title={title}>
        {title}
      </span>
    </label>
  );
}
