import { Check, Plus, Tag as TagIcon } from 'lucide-react';
import { useRef, useState } from 'react';
import type { Task } from '#core/records/task.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';
import { useChangeTags } from '../changes/useChangeTags.ts';
import { useProjectTags } from './useProjectTags.ts';

interface TaskTagsProps {
  readonly task: Pick<Task, 'id' | 'title' | 'tags' | 'project_id'>;
}

const NO_TAGS = 'No tags for this project';
/** Shows while its row is pointed at or it is used itself. */
const QUIET =
  'opacity-0 focus-visible:opacity-100 aria-expanded:opacity-100 pointer-coarse:opacity-100 in-[.tlm-row:hover]:opacity-100';

/** A task's tags; a press opens those of its project to choose from. Without any, a button shows when the row is used. */
export function TaskTags({ task }: TaskTagsProps) {
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const hasTags = task.tags.length > 0;
  return (
    <>
      <button
        ref={trigger}
        type="button"
        className={`tlm-target inline-flex min-w-0 flex-none items-center gap-1 rounded-chip ${hasTags ? '' : QUIET}`}
        title={hasTags ? undefined : 'Add tag'}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <span className="sr-only">
          {rowLabel(hasTags ? `Tags: ${task.tags.map(({ title }) => title).join(', ')}` : 'Add tag', task.title)}
        </span>
        {task.tags.map(({ id, title }) => (
          <span key={id} aria-hidden="true" className="tlm-badge badge-primary max-w-48" title={title}>
            <span className="truncate">{title}</span>
          </span>
        ))}
        {!hasTags && (
          <span className="tlm-badge badge-plain">
            <TagIcon className="tlm-i tlm-i-12" />
            <Plus className="tlm-i tlm-i-12" />
          </span>
        )}
      </button>
      <Dropdown isOpen={isOpen} trigger={trigger} onClose={() => setIsOpen(false)}>
        {task.project_id ? <TagMenu task={task} projectId={task.project_id} /> : hint(NO_TAGS)}
      </Dropdown>
    </>
  );
}

const hint = (text: string) => <p className="px-2.5 py-1.5 text-12 text-ink-3">{text}</p>;

function TagMenu({ task, projectId }: TaskTagsProps & { readonly projectId: string }) {
  const changeTags = useChangeTags();
  const request = useProjectTags(projectId);
  return (
    <Loaded request={request} skeleton={hint('Loading...')}>
      {({ tags }) =>
        tags.length === 0 ? (
          hint(NO_TAGS)
        ) : (
          <Menu label="Tags">
            {tags.map((tag) => {
              const others = task.tags.filter(({ id }) => id !== tag.id);
              const isOn = others.length < task.tags.length;
              return (
                <button
                  key={tag.id}
                  type="button"
                  role="menuitemcheckbox"
                  aria-checked={isOn}
                  className={`tlm-menu-item ${isOn ? 'text-primary-ink' : ''}`}
                  onClick={() => void changeTags(task, isOn ? others : [...others, tag])}
                >
                  <span className="min-w-0 flex-1 truncate">{tag.title}</span>
                  {isOn && <Check className="tlm-i" />}
                </button>
              );
            })}
          </Menu>
        )
      }
    </Loaded>
  );
}
