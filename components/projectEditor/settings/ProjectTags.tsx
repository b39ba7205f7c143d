/*
 * Lists the open project's tags for reordering or taking out. Both build a new array and pass it
 * to setTags, leaving the current one untouched. The sortable list knows the tags by id only, so
 * titles are looked up again for it.
 */
import { arrayMove } from '@dnd-kit/sortable';
import { useMemo } from 'react';
import type { Tag } from '#core/records/tag.ts';
import { SortableList } from '#ui/lists/SortableList.tsx';
import { useOpenProject } from '../openProject.ts';
import { ProjectTagRow, TagBox } from './ProjectTagRow.tsx';
import { SettingLine } from './SettingLine.tsx';

/** The project's tags in their order. One that is taken out here stays a tag. */
export function ProjectTags() {
  const { tags, setTags } = useOpenProject();
  // Stays the same array until the tags change, so other renders give the sortable list no new
  // ids.
  const ids = useMemo(() => tags.map(({ id }) => id), [tags]);
  // Gives '' for an id that is no longer among the tags.
  const titleOf = (tagId: Tag['id']) => tags.find(({ id }) => id === tagId)?.title ?? '';
  // Has to stay below useMemo: hooks must run in every render, with or without tags.
  if (tags.length === 0) return null;
  return (
    <SettingLine title="Tags">
      {(titleId) => (
        <SortableList
          ids={ids}
          nameOf={titleOf}
          drawInHand={(id) => <TagBox title={titleOf(id)} />}
          onMove={(from, to) => setTags(arrayMove([...tags], from, to))}
        >
          <ul aria-labelledby={titleId} className="grid max-w-105 grid-cols-1 gap-1">
            {tags.map((tag) => (
              <ProjectTagRow key={tag.id} tag={tag} onDelete={() => setTags(tags.filter((one) => one !== tag))} />
            ))}
          </ul>
        </SortableList>
      )}
    </SettingLine>
  );
}
