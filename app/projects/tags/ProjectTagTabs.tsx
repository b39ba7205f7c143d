/*
 * Draws the strip of a project's tags: "All", the sorted tags, then the titles whose requests are
 * still under way. Choosing a tag goes to the owner through `setActiveTag`, which hands the choice
 * back as `activeTag`. Changes go through `useTagChanges`, which writes to the store, and the
 * strip is drawn again from there. Guests get the tabs without any means to add, rename or delete.
 */
import { Plus } from 'lucide-react';
import { useMemo, useState } from 'react';
import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';
import { useIsGuest } from '#components/people/useIsGuest.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { Tag } from '#core/records/tag.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { TagField } from './TagField.tsx';
import { TagTab } from './TagTab.tsx';
import { isSameTitle, useTagChanges } from './useTagChanges.ts';

interface ProjectTagTabsProps {
  readonly projectId: Project['id'];
  /** A tag's id, or "all". */
  readonly activeTag: Id | undefined;
  readonly setActiveTag: (tag: Id) => void;
  /** The project's tags are still to come. */
  readonly loading: boolean;
}

/** Narrows a project's tasks to one of its tags. The tags themselves are made, renamed and deleted here. */
export function ProjectTagTabs(props: ProjectTagTabsProps) {
  return <TagTabs key={props.projectId} {...props} />; // what is typed belongs to one project
}

function TagTabs({ projectId, activeTag = 'all', setActiveTag, loading }: ProjectTagTabsProps) {
  const tags = useSelect('tags', (all) => all);
  const sorted = useMemo(() => inOrder(tags), [tags]);
  const isGuest = useIsGuest();
  const { added, add, rename, remove } = useTagChanges(projectId);
  const [isAdding, setIsAdding] = useState(false);
  // True after the field for a new tag closed while it had the focus. The add button then takes
  // the focus, and losing it later clears this, so that it isn't taken again.
  const [takesFocus, setTakesFocus] = useState(false);

  // Titles under way count too, as they aren't among the tags yet and also serve as keys in the
  // strip. `own` is the tag being renamed: "Map" may become "MAP", but not "design" while there is
  // a Design.
  const isFree = (title: string, own?: Tag) =>
    title.trim() !== '' &&
    !tags.some((tag) => tag !== own && isSameTitle(tag.title, title)) &&
    !added.some((other) => isSameTitle(other, title));

  async function askToDelete(tag: Tag) {
    const message = `"${tag.title}" goes from all tasks of the project.`;
    if (!(await confirmed({ title: 'Are you sure to delete the tag?', message }))) return;
    // The filter ends before the tag goes, or the tasks would stay narrowed to a tag that has no
    // tab any more.
    if (sameId(activeTag, tag.id)) setActiveTag('all');
    void remove(tag);
  }

  return (
    <div
      role="group"
      aria-label="Tags"
      className="tlm-tabs scroll-pr-11 items-center border-0 max-md:overflow-visible [&_.tlm-tab]:h-11"
    >
      <button
        type="button"
        className="tlm-tab min-w-6"
        aria-pressed={activeTag === 'all'}
        onClick={() => setActiveTag('all')}
      >
        All
      </button>
      {loading ? (
        <>
          <AvatarSkeleton width={60} height={30} />
          <AvatarSkeleton width={60} height={30} />
        </>
      ) : (
        sorted.map((tag) => (
          <TagTab
            key={tag.id}
            tag={tag}
            isActive={sameId(activeTag, tag.id)}
            isFixed={isGuest}
            isValid={(title) => isFree(title, tag)}
            onChoose={() => setActiveTag(tag.id)}
            onRename={(title) => void rename(tag, title)}
            onDelete={() => void askToDelete(tag)}
          />
        ))
      )}
      {added.map((title) => (
        <span key={title} className="tlm-tab max-w-50 opacity-60">
          <span className="truncate">{title}</span>
        </span>
      ))}
      {isAdding && (
        <TagField
          label="New tag"
          title=""
          width={80}
          isValid={isFree}
          onSave={(title) => void add(title)}
          onClose={(hadFocus) => {
            setIsAdding(false);
            // Leaving the field by a click elsewhere must not pull the focus back to the add
            // button.
            setTakesFocus(hadFocus);
          }}
        />
      )}
      {!isGuest && (
        <button
          ref={isAdding ? showEnd : takesFocus ? takeFocus : undefined}
          type="button"
          className={`tlm-tab min-w-6 flex-none justify-center bg-canvas px-2.5 ${isAdding ? '' : 'sticky right-0 max-md:-right-3'}`}
          aria-label="Add a tag"
          onClick={() => setIsAdding(true)}
          onBlur={() => setTakesFocus(false)}
        >
          <Plus className="tlm-i tlm-i-14" />
        </button>
      )}
    </div>
  );
}

/** Where the field for a new tag stands. */
const showEnd = (last: HTMLElement | null) => last?.scrollIntoView({ block: 'nearest', inline: 'nearest' });

/** Those without a place stand where they are. */
function inOrder(tags: readonly Tag[]): readonly Tag[] {
  // A tag without `order` takes its index as its place. With Design (1), Map (0) and Text (none,
  // index 2) the places are 1, 0, 2, which gives Map, Design, Text. Equal places keep the order of
  // the list, since the sort is stable.
  const placed = tags.map((tag, index) => ({ tag, place: tag.order ?? index }));
  return placed.toSorted((one, other) => one.place - other.place).map(({ tag }) => tag);
}
