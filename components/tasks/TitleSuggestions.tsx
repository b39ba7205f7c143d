import { autoUpdate, flip, offset, shift, useFloating } from '@floating-ui/react-dom';
import { useLayoutEffect, useMemo, useRef, useState, type RefObject } from 'react';
import { createPortal } from 'react-dom';
import { OptionList } from '../forms/OptionList.tsx';
import { UserAvatar } from '../people/UserAvatar.tsx';
import { ProjectLine } from '../projects/ProjectLine.tsx';
import type { TitleEntry } from './titleEntries.ts';

interface TitleSuggestionsProps {
  readonly id: string;
  readonly label: string;
  readonly entries: readonly TitleEntry[];
  /** The typed word that it hangs on. */
  readonly anchor: RefObject<Element | null>;
  /** The element that holds it; else it stands beside the field. */
  readonly host: RefObject<Element | null> | undefined;
  readonly highlighted: number;
  readonly onHighlight: (position: number) => void;
  readonly onPick: (entry: TitleEntry) => void;
}

const isChosen = () => false;

/** The list under a typed trigger. The focus stays in the title. */
export function TitleSuggestions({ id, label, entries, anchor, host, ...props }: TitleSuggestionsProps) {
  const panel = useRef<HTMLDivElement>(null);
  const [holder] = useState(() => host?.current);
  const { floatingStyles, refs } = useFloating({
    placement: 'bottom-start',
    strategy: 'fixed',
    transform: false,
    middleware: [offset(4), flip({ padding: 8 }), shift({ padding: 8 })],
    whileElementsMounted: autoUpdate,
  });
  useLayoutEffect(() => {
    const element = panel.current!;
    refs.setReference(anchor.current);
    refs.setFloating(element);
    // In the browser's top layer no scrolling list cuts it off, and still a press in it is one inside the view around it.
    element.showPopover?.();
    return () => element.hidePopover?.();
  }, [refs, anchor]);
  const groups = useMemo(() => [{ key: label, options: entries }], [label, entries]);

  const list = (
    <div
      ref={panel}
      popover="manual"
      className="tlm-menu z-30 w-[250px] text-13 font-normal text-ink"
      style={floatingStyles}
    >
      <OptionList id={id} label={label} groups={groups} isChosen={isChosen} height={292} {...props}>
        {(entry) => <EntryLine entry={entry} />}
      </OptionList>
    </div>
  );
  return holder ? createPortal(list, holder) : list;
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
      return (
        <>
          <i className="size-2.5 flex-none rounded-full" style={{ background: entry.client.color || '#94a3b8' }} />
          <span className="truncate">{entry.display}</span>
        </>
      );
    case 'priority':
    case 'tag':
      return <span className="truncate">{entry.display}</span>;
  }
}
