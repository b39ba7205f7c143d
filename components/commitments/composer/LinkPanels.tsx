/*
 * Offers people, projects and clients from the store in searchable lists and turns the picked
 * record into the token that a commitment's text holds. The panels differ in their records, in the
 * text that is searched and in how a line looks; the shared LinkPanel keeps the query, filters and
 * draws the picker. Picks travel back the other way: the picker gives a record, the panel makes
 * the token and passes it to onPick.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { commitmentToken } from '#core/lib/commitmentText.ts';
import { foldText } from '#core/lib/foldText.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { SearchPicker } from '#ui/lists/SearchPicker.tsx';
import { ClientMark } from '../../clients/ClientMark.tsx';
import { useActiveColleagues } from '../../people/useActiveColleagues.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { ProjectLine } from '../../projects/ProjectLine.tsx';
import { projectName } from './composerText.ts';

interface LinkPanelProps {
  /** Gets the link as the text holds it. */
  readonly onPick: (token: string) => void;
}

/**
 * The person's own entry comes first, the others follow by name.
 */
export function PersonPanel({ onPick }: LinkPanelProps) {
  const people = useActiveColleagues();
  const me = useSelect('userData', (data) => data?.companyUser.id);
  const sorted = useMemo(() => {
    const isMe = ({ id }: { readonly id: number }) => Number(sameId(id, me));
    // isMe is 1 or 0. With Ann as a and the person's own entry Zoe as b, 1 - 0 is positive, so Zoe
    // goes before Ann; two colleagues give 0 and are compared by name.
    return people.toSorted((a, b) => isMe(b) - isMe(a) || a.name.localeCompare(b.name));
  }, [people, me]);
  return (
    <LinkPanel
      title="Select a person"
      placeholder="Search people..."
      emptyText="No people found"
      options={sorted}
      textOf={nameOf}
      onPick={({ id, name }) => onPick(commitmentToken('@', name, id))}
    >
      {(person) => (
        <>
          <UserAvatar user={person} size="sm" showTooltip={false} aria-hidden />
          <span className="truncate">{person.name}</span>
        </>
      )}
    </LinkPanel>
  );
}

export function ProjectPanel({ onPick }: LinkPanelProps) {
  return <ProjectChoice onPick={(project) => onPick(projectToken(project))} />;
}

/**
 * The name in the token comes from projectName, not from the text that the search looks at.
 */
export const projectToken = (project: Project) => commitmentToken(':', projectName(project), project.id);

/**
 * Gives the whole project instead of a token, for callers that need the record itself. The
 * projects stay in the store's order.
 */
export function ProjectChoice({ onPick }: { readonly onPick: (project: Project) => void }) {
  const projects = useSelect('projects', (all) => all);
  return (
    <LinkPanel
      title="Select a project"
      placeholder="Search projects..."
      emptyText="No projects found"
      options={projects}
      textOf={acronymAndName}
      onPick={onPick}
    >
      {(project) => <ProjectLine project={project} showClient />}
    </LinkPanel>
  );
}

export function ClientPanel({ onPick }: LinkPanelProps) {
  const clients = useSelect('clients', (all) => all);
  // A client without a name would be a blank line here and give a link with nothing to read.
  const named = useMemo(() => clients.filter(({ name }) => name), [clients]);
  return (
    <LinkPanel
      title="Select a client"
      placeholder="Search clients..."
      emptyText="No clients found"
      options={named}
      textOf={nameOf}
      onPick={({ id, name }) => onPick(commitmentToken(';', name, id))}
    >
      {({ name, color }) => (
        <>
          <ClientMark color={color} />
          <span className="truncate">{name}</span>
        </>
      )}
    </LinkPanel>
  );
}

/**
 * These two stand outside the components so that they stay the same function on each render; a new
 * one each time would make LinkPanel filter again.
 */
const nameOf = ({ name }: { readonly name: string | null }) => name ?? '';
/**
 * Acronym and name are joined by a blank, so a search may run from one into the other: "ab si"
 * finds acronym AB with name Site.
 */
const acronymAndName = ({ acronym, name }: Project) => (acronym ? `${acronym} ${name}` : name);

interface Props<Option extends { readonly id: Id }> {
  readonly title: string;
  readonly placeholder: string;
  readonly emptyText: string;
  readonly options: readonly Option[];
  /** What the search looks at. */
  readonly textOf: (option: Option) => string;
  readonly onPick: (option: Option) => void;
  readonly children: (option: Option) => ReactNode;
}

/**
 * What is not named here, the placeholder, the empty text and onPick, goes to the picker as it
 * came.
 */
function LinkPanel<Option extends { readonly id: Id }>({ title, options, textOf, children, ...picker }: Props<Option>) {
  const [query, setQuery] = useState('');
  const groups = useMemo(() => {
    // Query and options are folded alike before they are compared, and blanks around the query
    // don't count. An empty query is part of any text, so it lists all options.
    const sought = foldText(query.trim());
    // The picker takes groups, so the matches form a single one. Filtering keeps the order of the
    // options, which leaves the person's own entry on top when it matches.
    return [{ key: 'found', options: options.filter((option) => foldText(textOf(option)).includes(sought)) }];
  }, [options, textOf, query]);
  return (
    <>
      <p className="tlm-menu-title">{title}</p>
      <SearchPicker
        {...picker}
        label={title}
        query={query}
        onQuery={setQuery}
        groups={groups}
        isChosen={() => false}
        height={200}
        focusAfterMs={50}
      >
        {children}
      </SearchPicker>
    </>
  );
}
