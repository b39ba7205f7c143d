/*
 * Renders a commitment's description as text with chips in it. readCommitment splits the
 * description into plain strings and tokens; strings are rendered as they stand, and TokenChip
 * picks a chip by the token's kind. Person, project and client chips look up the current record by
 * id and fall back to the token's own display text, so a chip still reads well when nothing is
 * found. Project and task chips share useOpen, which opens the view through the store and
 * therefore needs a StoreContext around them.
 */
import '../commitments.css';
import { type MouseEvent, type ReactNode, useContext, useMemo } from 'react';
import { formatDue } from '#core/commitments/formatDue.ts';
import { DEFAULT_USER_COLOR, getTextColor } from '#core/lib/colors.ts';
import { type CommitmentToken, readCommitment } from '#core/lib/commitmentText.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { ClientMark } from '../../clients/ClientMark.tsx';
import { useClient } from '../../clients/useClient.ts';
import { useColleague } from '../../people/useColleague.ts';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { useProject } from '../../projects/useProject.ts';

interface CommitmentTextProps {
  readonly description: string | null | undefined;
  readonly className?: string;
}

/** What was promised, with its links as chips. Those of projects and tasks open them. */
export function CommitmentText({ description, className = '' }: CommitmentTextProps) {
  // Parsed again only when the description changes; null and undefined go to readCommitment as
  // they are.
  const segments = useMemo(() => readCommitment(description), [description]);
  return (
    <span className={className}>
      {segments.map((segment, at) => (typeof segment === 'string' ? segment : <TokenChip key={at} token={segment} />))}
    </span>
  );
}

interface TokenProps {
  readonly token: CommitmentToken;
}

function TokenChip({ token }: TokenProps) {
  // Each kind that needs hooks has its own component, so the hooks run unconditionally there, even
  // when another kind of token comes to the same position.
  switch (token.kind) {
    case 'person':
      return <PersonChip token={token} />;
    case 'project':
      return <ProjectChip token={token} />;
    case 'client':
      return <ClientChip token={token} />;
    case 'task':
      return <TaskChip token={token} />;
    case 'date':
      return (
        <span className="tlm-link-chip is-date-link">
          <span className="truncate">!{formatDue(token.id) ?? token.display}</span>
        </span>
      );
  }
}

function PersonChip({ token: { id, display } }: TokenProps) {
  const person = useColleague(id);
  const name = person?.name ?? display;
  // A missing or blank color, such as "  ", gives the default, and the text color is computed from
  // whichever is used.
  const color = person?.color?.trim() ? person.color : DEFAULT_USER_COLOR;
  return (
    <Named name={name}>
      <span className="tlm-link-chip" style={{ backgroundColor: color, color: getTextColor(color) }}>
        <span className="truncate">@{name}</span>
      </span>
    </Named>
  );
}

function ProjectChip({ token: { id, display } }: TokenProps) {
  const project = useProject(id);
  const open = useOpen('project', id);
  // The badge gets a click handler only if the project is found; otherwise it just shows the
  // display text.
  return <ProjectBadge project={project ?? { name: display }} {...(project && { onClick: open })} />;
}

function ClientChip({ token: { id, display } }: TokenProps) {
  const client = useClient(id);
  // Unlike for a person, an empty name falls back to the display text, too.
  const name = client?.name || display;
  return (
    <Named name={name}>
      <span className="tlm-link-chip bg-fill text-ink">
        <ClientMark color={client?.color ?? null} />
        <span className="truncate">{name}</span>
      </span>
    </Named>
  );
}

function TaskChip({ token: { id, display } }: TokenProps) {
  return (
    <Named name={display}>
      <button type="button" className="tlm-link-chip tlm-target is-task-link" onClick={useOpen('task', id)}>
        <span className="truncate">#{display}</span>
      </button>
    </Named>
  );
}

function Named({ name, children }: { readonly name: string; readonly children: ReactNode }) {
  return (
    <HoverTooltip text={name} className="inline-flex max-w-full align-text-bottom">
      {children}
    </HoverTooltip>
  );
}

/** The row or card around the text doesn't take the click for its own. */
function useOpen(type: 'project' | 'task', id: string) {
  const store = useContext(StoreContext)!;
  return (event: MouseEvent) => {
    event.stopPropagation();
    store.openView(type, id, 'standalone');
  };
}
