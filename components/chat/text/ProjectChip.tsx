/*
 * Draws a project's acronym as a button in the client's colour, with the full title as its
 * tooltip. The project is looked up in the store by that acronym. If it isn't found, the acronym
 * serves as the name and is also what `openProject` gets in place of an id.
 */
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useChat } from '../chatContext.ts';
import { findProjectByAcronym } from './findProject.ts';

/** A project that a message names: opens it. */
export function ProjectChip({ acronym }: { readonly acronym: string }) {
  const { openProject } = useChat();
  const project = useSelect('projects', (projects) => findProjectByAcronym(projects, acronym));
  // An empty colour falls back to the default, too.
  const ground = project?.client_color || DEFAULT_CLIENT_COLOR;
  const name = formatClientProjectTitle(project?.client_name, project?.name ?? acronym, ' — ');
  return (
    <HoverTooltip text={name} className="inline-flex h-5 items-center align-top">
      <button type="button" className="tlm-target rounded-chip" onClick={() => openProject(project?.id ?? acronym)}>
        <span className="tlm-project" style={{ backgroundColor: ground, color: getTextColor(ground) }}>
          {acronym}
        </span>
      </button>
    </HoverTooltip>
  );
}
