/*
 * Shows the task's tags as chips that can be removed, and a button that opens a searchable list of
 * the project's other tags. Adding and removing both hand the whole new list of ids to
 * handleAutoUpdateTags; nothing here keeps a copy of it. With project tags 1, 2 and 3 and a task
 * that has 2, there is one chip and the list offers 1 and 3.
 */
import { X } from 'lucide-react';
import { useMemo, useRef, useState } from 'react';
import { foldText } from '#core/lib/foldText.ts';
import { SearchPicker } from '#ui/lists/SearchPicker.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useOpenTask } from '../open/openTask.ts';
import { CHIP, CHIP_TONES } from './chip.ts';

/** The tags of the open task, and the way to the others of its project. */
export function HeaderTags() {
  const { taskData, projectTags, handleAutoUpdateTags } = useOpenTask();
  const [isOpen, setIsOpen] = useState(false);
  // Serves the dropdown as its anchor, and takes the focus when a chip goes.
  const trigger = useRef<HTMLButtonElement>(null);
  const { tags } = taskData;
  // Without tags in the project there is nothing to show or add, so the button goes too.
  if (projectTags.length === 0) return null;
  return (
    <>
      {projectTags
        .filter(({ id }) => tags.includes(id))
        .map(({ id, title }) => (
          <span key={id} className={`${CHIP} ${CHIP_TONES.primary}`}>
            {title}
            <HoverTooltip text={`Remove "${title}"`} className="inline-flex">
              <button
                type="button"
                className="tlm-target -mr-0.5 inline-flex"
                aria-label={`Remove tag ${title}`}
                onClick={() => {
                  // The chip unmounts with its button, and the focus would be lost.
                  trigger.current!.focus(); // this one goes
                  // Ids that the project doesn't list have no chip, but stay in what is sent.
                  void handleAutoUpdateTags(tags.filter((tag) => tag !== id));
                }}
              >
                <X className="tlm-i tlm-i-12" />
              </button>
            </HoverTooltip>
          </span>
        ))}
      <HoverTooltip text="Add tag" className="inline-flex flex-none">
        <button
          ref={trigger}
          type="button"
          className="tlm-btn btn-ghost btn-sm"
          aria-label="Add tag"
          aria-haspopup="dialog"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
        >
          + Tag
        </button>
      </HoverTooltip>
      <Dropdown
        isOpen={isOpen}
        label="Tags"
        trigger={trigger}
        className="tlm-menu w-60"
        onClose={() => setIsOpen(false)}
      >
        <TagPicker />
      </Dropdown>
    </>
  );
}

/** Stays open after a pick, for the next one. */
function TagPicker() {
  const { taskData, projectTags, handleAutoUpdateTags } = useOpenTask();
  const [query, setQuery] = useState('');
  const { tags } = taskData;
  const groups = useMemo(() => {
    // An empty search matches every title, so the list starts with all tags not yet added.
    const sought = foldText(query.trim());
    // Tags already on the task are left out here, which is why no option is ever marked as chosen
    // below.
    const options = projectTags.filter(({ id, title }) => !tags.includes(id) && foldText(title).includes(sought));
    return [{ key: 'tags', options }];
  }, [projectTags, tags, query]);
  return (
    <SearchPicker
      label="Tags"
      placeholder="Search tags…"
      query={query}
      onQuery={setQuery}
      groups={groups}
      emptyText={query.trim() ? 'No matching tags' : 'All tags added'}
      isChosen={() => false}
      onPick={({ id }) => void handleAutoUpdateTags([...tags, id])}
      height={250}
    >
      {({ title }) => <span className="truncate">{title}</span>}
    </SearchPicker>
  );
}
