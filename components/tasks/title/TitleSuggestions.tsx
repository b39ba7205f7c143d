/*
 * Hangs a dropdown of title entries on the word being typed while the focus stays in the title.
 * The caller owns the state: it hands in the entries and the highlighted position, and hears of
 * highlights, picks and closing through callbacks. The dropdown is open as long as it is mounted,
 * so the caller hides it by no longer rendering it.
 */
import { useMemo, useState, type RefObject } from 'react';
import { OptionList } from '#ui/lists/OptionList.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { ClientMark } from '../../clients/ClientMark.tsx';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { ProjectLine } from '../../projects/ProjectLine.tsx';
import type { TitleEntry } from './titleEntries.ts';

interface TitleSuggestionsProps {
  readonly id: string;
  readonly label: string;
  readonly entries: readonly TitleEntry[];
  /** The title, which keeps the focus. */
  readonly field: RefObject<HTMLElement | null>;
  /** The typed word that it hangs on. */
  readonly word: RefObject<Element | null>;
  /** The element that holds it; else the dialog around the title, or the page. */
  readonly host: RefObject<Element | null> | undefined;
  readonly highlighted: number;
  readonly onHighlight: (position: number) => void;
  readonly onPick: (entry: TitleEntry) => void;
  readonly onClose: () => void;
}

/**
 * Nothing in the list is marked as the current choice. Defined out here, the function stays the
 * same between renders.
 */
const isChosen = () => false;

/** The list under a typed trigger. */
export function TitleSuggestions({ id, label, entries, field, word, host, onClose, ...props }: TitleSuggestionsProps) {
  // Read once, at the first render: the host has to be mounted by then, and a later change of it
  // is noticed only when the list mounts anew.
  const [container] = useState(() => host?.current);
  const groups = useMemo(() => [{ key: label, options: entries }], [label, entries]);
  // Stands in for an element and reads `word` at each call, so it follows the word even if React
  // puts another element into the ref. Without one it measures as an empty rectangle at 0, 0.
  const anchor = useMemo(
    () => ({
      getBoundingClientRect: () => word.current?.getBoundingClientRect() ?? new DOMRect(),
      get contextElement() {
        return word.current ?? undefined;
      },
    }),
    [word],
  );
  return (
    <Dropdown
      isOpen
      trigger={field}
      anchor={anchor}
      container={container}
      className="tlm-menu w-[250px]"
      onClose={onClose}
    >
      <OptionList id={id} label={label} groups={groups} isChosen={isChosen} height={292} {...props}>
        {(entry) => <EntryLine entry={entry} />}
      </OptionList>
    </Dropdown>
  );
}

function EntryLine({ entry }: { readonly entry: TitleEntry }) {
  switch (entry.kind) {
    case 'person':
      return (
        <>
          <UserAvatar user={entry.person} size="sm" showTooltip={false} aria-hidden />
          <span className="truncate">{entry.display}</span>
        </>
      );
    case 'project':
      return <ProjectLine project={entry.project} showClient />;
    case 'client':
      // An empty colour gets the fallback as well, hence `||`.
      return (
        <>
          <ClientMark color={entry.client.color || '#94a3b8'} isRound />
          <span className="truncate">{entry.display}</span>
        </>
      );
    case 'priority':
    case 'tag':
      return <span className="truncate">{entry.display}</span>;
  }
}
