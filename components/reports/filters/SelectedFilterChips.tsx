/*
 * Turns the chosen ids into a row of chips and gives the owner the shortened list when one is
 * removed. Clients, projects and users become entries of one shape, with the look of the chip and
 * the change that removes it worked out beforehand. Before that change is reported, the focus
 * moves to a neighbour or back to the list.
 */
import { useRef } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import type { Client } from '#core/records/client.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { type ChoiceKind, listId } from './ChoiceColumn.tsx';
import { FilterChip } from './FilterChip.tsx';
import { LISTS_BUTTON } from './ReportFilterFrame.tsx';
import type { ReportFilters } from './reportFilters.ts';

type Choices = Pick<ReportFilters, 'selectedClients' | 'selectedProjects' | 'selectedUsers'>;

interface SelectedFilterChipsProps extends Omit<Choices, 'selectedUsers'> {
  /** With `people`, for reports of several persons. */
  readonly selectedUsers?: Choices['selectedUsers'];
  /**
   * Rows to find names and colours in; they may hold more than is chosen.
   */
  readonly clients: readonly Pick<Client, 'id' | 'name' | 'color'>[];
  readonly projects: readonly Pick<Project, 'id' | 'name' | 'client_color'>[];
  readonly people?: readonly Pick<CompanyUser, 'id' | 'name' | 'color' | 'image_url' | 'avatar_url'>[];
  readonly onChange: (changes: Partial<Choices>) => void;
}

/** What is chosen, each to be taken out again; nothing for an id that the lists don't know. */
export function SelectedFilterChips(props: SelectedFilterChipsProps) {
  const { selectedClients, selectedProjects, selectedUsers = [], clients, projects, people = [], onChange } = props;
  const row = useRef<HTMLDivElement>(null);

  // The order here is also that of the buttons on the page, and passFocus counts on it.
  const chips = [
    ...pickRows(selectedClients, clients).map(({ id, name, color }) => ({
      kind: 'client' as const,
      id,
      look: { label: name, color },
      rest: { selectedClients: without(selectedClients, id) },
    })),
    ...pickRows(selectedProjects, projects).map(({ id, name, client_color: color }) => ({
      kind: 'project' as const,
      id,
      look: { label: name, color },
      rest: { selectedProjects: without(selectedProjects, id) },
    })),
    ...pickRows(selectedUsers, people).map((user) => ({
      kind: 'user' as const,
      id: user.id,
      look: { label: user.name, user },
      rest: { selectedUsers: without(selectedUsers, user.id) },
    })),
  ];
  if (chips.length === 0) return null;

  /** The button that goes would take the focus with it. */
  const passFocus = (at: number, kind: ChoiceKind) => {
    // Position at fits these buttons as long as a chip has exactly one. The row is there, since
    // only a chip in it calls this.
    const buttons = row.current!.querySelectorAll('button');
    const list = document.getElementById(listId(kind));
    // With three chips, removing the middle one (at 1) goes to button 2; removing the last of two
    // goes back to button 0; a single chip leaves just the list of its kind.
    const next = buttons[at + 1] ?? buttons[at - 1] ?? list;
    next?.focus({ preventScroll: true });
    // On phones the list may be closed.
    if (next === list && document.activeElement !== list) document.getElementById(LISTS_BUTTON)?.focus();
  };

  return (
    <div ref={row} className="flex flex-wrap gap-2">
      {chips.map(({ kind, id, look, rest }, at) => (
        <FilterChip
          key={`${kind}:${id}`}
          {...look}
          onRemove={() => {
            // Must come before onChange, while the button is still on the page and the neighbours
            // can be counted from it.
            passFocus(at, kind);
            onChange(rest);
          }}
        />
      ))}
    </div>
  );
}

function pickRows<Row extends { readonly id: Id }>(ids: readonly string[], rows: readonly Row[]): readonly Row[] {
  if (ids.length === 0) return [];
  // Ids of records may be numbers while chosen ones are strings, so 7 is stored as "7". A project
  // that is listed under two clients falls together into one row.
  const byId = new Map(rows.map((row) => [String(row.id), row]));
  // Keeps the order in which entries were chosen. An unknown id adds nothing: "7" and "gone" give
  // Theo alone.
  return ids.flatMap((id) => byId.get(id) ?? []);
}

function without(ids: readonly string[], id: Id): readonly string[] {
  // Makes a new list and leaves ids alone, as it belongs to the filters; unknown ids stay in.
  return ids.filter((other) => other !== String(id));
}
