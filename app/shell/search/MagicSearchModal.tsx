/*
 * Holds the filters of a task search and shows the field, the filter row, the sort buttons and the
 * results around them. Each control changes the one filters object, from which toTaskQuery makes
 * the query that useTaskSearch answers. Names picked while typing leave the text and become
 * filters. Focus belongs to the field: it starts there and returns when a filter is cleared or the
 * arrow keys leave the results.
 */
import { useCallback, useLayoutEffect, useMemo, useRef, useState, type KeyboardEvent } from 'react';
import { AvatarGroup } from '#components/people/AvatarGroup.tsx';
import { focusTitle } from '#components/tasks/row/stepToTitle.ts';
import { TaskTitleMentionsInput } from '#components/tasks/title/TaskTitleMentionsInput.tsx';
import { takeOutPick } from '#components/tasks/title/titleMarkup.ts';
import { sameId, type Id } from '#core/lib/sameId.ts';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { SearchFilterRow } from './SearchFilterRow.tsx';
import { SearchResults } from './SearchResults.tsx';
import { toTaskQuery, type SearchFilters } from './toTaskQuery.ts';
import { useSearchedProject } from './useSearchedProject.ts';
import { useTaskSearch } from './useTaskSearch.ts';

/**
 * Each pair is the value kept in the filters and the label on its button, in the order shown.
 */
const SORTS = [
  ['activity', 'Activity'],
  ['priority', 'Priority'],
] as const;

/** Finds tasks of the whole company, to be worked on where they are found. */
export default function MagicSearchModal() {
  const { projects, clients, company_users } = useAppContext().state;
  const [filters, setFilters] = useState<SearchFilters>({ text: '', sort: 'activity' });
  // Merges into the latest filters, so two changes in a row don't lose one another. A key given as
  // undefined clears that filter, while a key left out keeps it.
  const change = useCallback((changed: Partial<SearchFilters>) => setFilters((all) => ({ ...all, ...changed })), []);
  const { text, person, project, client, priority, sort } = filters;
  const { data, previous, isLoading, failure, reload, more } = useTaskSearch(toTaskQuery(filters, projects));

  const field = useRef<HTMLElement>(null);
  const results = useRef<HTMLDivElement>(null);
  // Its identity never changes, so the layout effect below runs on mounting and not at each
  // keystroke, which would pull the focus back from other controls.
  const focusField = useCallback(() => field.current?.focus(), []);
  useLayoutEffect(focusField, [focusField]);
  usePageEvent('focusSearchInput', focusField);

  // Those the field offers after @. Whoever is already chosen is left out, and the memo keeps the
  // same list while the text changes.
  const others = useMemo(
    () => company_users.filter(({ id, status }) => status === 'active' && id !== person),
    [company_users, person],
  );
  // A list of one or none, as AvatarGroup takes a list. Status isn't checked here, so a chosen
  // person who is no longer active can still be seen and removed.
  const chosen = company_users.filter(({ id }) => id === person);

  // Looks for a project named in the text. It gets the means to change both the text and the
  // project, and is told whether one is chosen already.
  useSearchedProject(
    text,
    (title) => change({ text: title }),
    projects,
    (named) => change({ project: named }),
    { isChosen: project !== undefined },
  );
  // The text without the pick. It is set in the same change as the filter, so no query is made
  // with the name in both places.
  const without = (id: Id, display: string) => takeOutPick(text, id, display);

  const onFieldKey = (event: KeyboardEvent) => {
    // The key keeps its usual effect in the field when there is no row to go to.
    if (event.key === 'ArrowDown' && focusTitle(results.current, 0)) event.preventDefault();
  };

  return (
    <div role="search" aria-label="Magic Search" className="p-[5px]">
      <div className="rounded-control border border-dashed border-field has-[form_input:focus]:border-primary-ink">
        <SearchFilterRow
          person={person}
          project={project}
          client={client}
          priority={priority}
          onChange={change}
          onCleared={focusField}
        />
        <form
          id="new_task_title"
          className="flex items-center gap-2 px-3 pb-2"
          onSubmit={(event) => {
            // Otherwise the browser would submit the form itself and load the page anew.
            event.preventDefault();
            // Enter asks again even though no filter has changed.
            void reload();
          }}
        >
          <TaskTitleMentionsInput
            ref={field}
            className="h-8 flex-1 items-center"
            aria-label="Search tasks"
            placeholder="Search tasks…  ':' for a project,  ';' for a client,  '@' for people"
            value={text}
            onChange={({ target }) => change({ text: target.value })}
            onKeyDown={onFieldKey}
            users={others}
            projects={projects}
            onAddUser={(id, display) => person === undefined && change({ person: id, text: without(id, display) })}
            onAddPriority={(id, display) => change({ priority: id, text: without(id, display) })}
            onProject={(id, display) => {
              // The filter holds the whole project, while a pick gives only its id. An id that
              // isn't in the list leaves the filter empty.
              change({ project: projects.find((one) => sameId(one.id, id)), text: without(id, display) });
            }}
            onClient={(id, display) => {
              // As with projects, the client is looked up by id and kept whole.
              change({ client: clients.find((one) => sameId(one.id, id)), text: without(id, display) });
            }}
          />
          {chosen.length > 0 && (
            <AvatarGroup
              users={chosen}
              size="sm"
              removeOnClick
              onItemClick={() => {
                // The avatar just clicked disappears with this change and would take the focus
                // with it, so the field gets it next.
                change({ person: undefined });
                focusField();
              }}
            />
          )}
        </form>
      </div>
      <div role="group" aria-label="Sort" className="flex items-center justify-end px-2 text-12 text-ink-3">
        Sort:
        {SORTS.map(([value, label], at) => (
          <span key={value}>
            {at > 0 && '·'}
            <button
              type="button"
              className={`tlm-target px-1.5 py-2 ${sort === value ? 'font-semibold text-primary-ink' : 'hover:text-ink'}`}
              aria-pressed={sort === value}
              onClick={() => change({ sort: value })}
            >
              {label}
            </button>
          </span>
        ))}
      </div>
      <SearchResults {...{ data, previous, isLoading, failure, reload, more }} list={results} onLeave={focusField} />
    </div>
  );
}
