import { X } from 'lucide-react';
import type { Tag } from '#core/records/tag.ts';

interface NewTaskTagsProps {
  readonly tags: readonly Pick<Tag, 'id' | 'title'>[];
  readonly onRemove: (id: Tag['id']) => void;
}

/** The tags that a new task is to have; a press takes one away. */
export function NewTaskTags({ tags, onRemove }: NewTaskTagsProps) {
  if (tags.length === 0) return null;
  return (
    <p className="flex flex-wrap gap-1">
      {tags.map(({ id, title }) => (
        <button
          key={id}
          type="button"
          aria-label={`Remove tag: ${title}`}
          className="tlm-badge badge-primary tlm-target"
          onClick={() => onRemove(id)}
        >
          {title}
          <X className="tlm-i tlm-i-14" />
        </button>
      ))}
    </p>
  );
}
