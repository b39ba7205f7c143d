import type { Editor } from '@tiptap/core';
import { exitSuggestion, type SuggestionProps } from '@tiptap/suggestion';
import { useId, useImperativeHandle, useMemo, useState, type Ref } from 'react';
import { useAppContext } from '#core/store/useAppContext.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { OptionList, optionId, type OptionGroup } from '#ui/lists/OptionList.tsx';
import { useCombobox } from '#ui/lists/useCombobox.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { beginsWord } from '../people/beginsWord.ts';
import { findMembers } from '../people/findMembers.ts';
import { UserAvatar } from '../people/UserAvatar.tsx';
import { mentionKey } from './mentionKey.ts';
import type { MentionCandidate, RichTextEditorProps } from './RichTextEditor.tsx';

export interface MentionListHandle {
  /** Answers whether the key was meant for the list. */
  readonly onKeyDown: (event: KeyboardEvent) => boolean;
}

interface MentionListProps extends Pick<RichTextEditorProps, 'onMentionMember'> {
  readonly ref: Ref<MentionListHandle>;
  readonly editor: Editor;
  /** What was typed after "@", where it stands, and the command that puts a mention in its place. */
  readonly suggestion: SuggestionProps;
  readonly people: readonly MentionCandidate[];
}

/** The people to choose from while somebody types "@". The focus and the keys stay with the text. */
export function MentionList({ ref, editor, suggestion, people, onMentionMember }: MentionListProps) {
  const { state } = useAppContext();
  const ownId = state.userData?.companyUser.id;
  const { query, command, clientRect } = suggestion;
  const found = useMemo(() => findMembers(people, query, ownId), [people, query, ownId]);
  const groups = useMemo(() => groupByProject(found), [found]);
  const shown = groups.flatMap(({ options }) => options);

  // Back to the first when the candidates change, but not when the same ones come in a new list.
  const candidates = shown.map(({ id }) => id).join();
  // Enter begins a new line behind an "@" that is meant as it is, until an arrow key has led to somebody.
  const first = shown[0]?.name && beginsWord(shown[0].name, query) ? 0 : -1;
  const [reached, setReached] = useState<{ readonly candidates: string; readonly position: number }>();
  const position = reached?.candidates === candidates ? reached.position : first;
  const setPosition = (next: number) => setReached({ candidates, position: next });

  const pick = ({ id, name }: MentionCandidate) => {
    const members = found.filter(({ isProjectUser }) => isProjectUser);
    onMentionMember?.(id, members);
    command({ id, label: name });
  };

  useImperativeHandle(ref, () => ({
    onKeyDown: (event) => {
      if (shown.length === 0 || isComposing(event)) return false;
      if (event.key === 'Enter' && position >= 0) pick(shown[position]!);
      else if (event.key === 'ArrowDown') setPosition((position + 1) % shown.length);
      else if (event.key === 'ArrowUp') setPosition((Math.max(position, 0) + shown.length - 1) % shown.length);
      else return false;
      return true;
    },
  }));

  const text = editor.view.dom;
  const trigger = useMemo(() => ({ current: text }), [text]);
  const anchor = useMemo(
    () => ({ getBoundingClientRect: () => clientRect?.() ?? new DOMRect(), contextElement: text }),
    [clientRect, text],
  );
  const listId = useId();
  useCombobox(text, listId, shown.length > 0, position >= 0 ? optionId(listId, position) : undefined);

  return (
    <Dropdown isOpen trigger={trigger} anchor={anchor} onClose={() => exitSuggestion(editor.view, mentionKey)}>
      <OptionList
        id={listId}
        label="People"
        groups={groups}
        emptyText="No result"
        isChosen={() => false}
        onPick={pick}
        highlighted={position}
        onHighlight={position >= 0 ? setPosition : undefined}
        height={256}
        className="w-56 scroll-smooth"
      >
        {(person) => (
          <>
            <UserAvatar user={person} size="sm" showTooltip={false} />
            <span className="truncate">{person.name}</span>
          </>
        )}
      </OptionList>
    </Dropdown>
  );
}

/** Headings stand only where there are both. */
function groupByProject(people: readonly MentionCandidate[]): readonly OptionGroup<MentionCandidate>[] {
  const members = people.filter(({ isProjectUser }) => isProjectUser);
  const others = people.filter(({ isProjectUser }) => !isProjectUser);
  if (members.length === 0 || others.length === 0) return [{ key: 'all', options: people }];
  return [
    { key: 'members', title: 'Project Users', options: members },
    { key: 'others', title: 'Other Users', options: others },
  ];
}
