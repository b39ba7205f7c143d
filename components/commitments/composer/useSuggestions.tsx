/*
 * Supplies a mention input with all it needs to suggest links: the trigger signs, the entries
 * behind each, a filter, the markup for a choice and how an entry is drawn. Dates come from the
 * shortcuts, while people, projects and clients go through the same title entries that tasks use.
 * The lists and callbacks are memoised, so they change only with the data they are built from.
 */
import { useCallback, useMemo } from 'react';
import { commitmentToken } from '#core/lib/commitmentText.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { ClientMark } from '../../clients/ClientMark.tsx';
import { useActiveColleagues } from '../../people/useActiveColleagues.ts';
import { filterTitleEntries, isMeant, listTitleEntries, type TitleEntry } from '../../tasks/title/titleEntries.ts';
import { TitleEntryLine } from '../../tasks/title/TitleEntryLine.tsx';
import { type DateShortcut, listDateShortcuts } from './dateShortcuts.ts';

/** What typing can link to; tasks are too many, the toolbar looks for them. */
const TRIGGERS = { '@': 'People', ':': 'Projects', ';': 'Clients', '!': 'Dates' } as const;
type Trigger = keyof typeof TRIGGERS;
type Suggestion = Exclude<TitleEntry, { kind: 'priority' | 'tag' }> | ({ readonly kind: 'date' } & DateShortcut);

/**
 * These signs have to agree with the keys of `TRIGGERS`. Dates have no entry here because
 * `toMarkup` writes their sign itself.
 */
const SIGNS = { person: '@', project: ':', client: ';' } as const;

/** The suggestions of a `MentionInput` in which a commitment is written. */
export function useSuggestions() {
  const { state } = useAppContext();
  const { projects, clients } = state;
  const me = state.userData?.companyUser.id;
  const people = useActiveColleagues();
  const namedClients = useMemo(() => clients.filter(({ name }) => name), [clients]);
  const today = useToday();
  // `today` isn't passed on, as the shortcuts read the clock themselves; as a dependency it has
  // the list rebuilt once the day changes.
  const dates = useMemo(() => (today ? listDateShortcuts() : []), [today]);
  const offer = useCallback(
    (trigger: Trigger): readonly Suggestion[] =>
      trigger === '!'
        ? dates.map((shortcut) => ({ kind: 'date', ...shortcut }))
        : (listTitleEntries(trigger, { people, projects, clients: namedClients, tags: [] }) as Suggestion[]),
    [dates, people, projects, namedClients],
  );
  const filter = useCallback(
    (entries: readonly Suggestion[], query: string) => filterTitleEntries(entries, query, me),
    [me],
  );
  return { triggers: TRIGGERS, offer, filter, isMeant, toMarkup, children: drawSuggestion };
}

/** Labels of dates keep their brackets. */
const toMarkup = (entry: Suggestion) =>
  entry.kind === 'date'
    ? `![${entry.display}](${entry.date})`
    : commitmentToken(SIGNS[entry.kind], entry.display, entry.id);

/**
 * After the first two checks only people and projects are left, and those the shared line draws. A
 * client gets its colour mark here instead.
 */
function drawSuggestion(entry: Suggestion) {
  if (entry.kind === 'date') return <span className="truncate">{entry.display}</span>;
  if (entry.kind !== 'client') return <TitleEntryLine entry={entry} />;
  return (
    <>
      <ClientMark color={entry.client.color} />
      <span className="truncate">{entry.display}</span>
    </>
  );
}
