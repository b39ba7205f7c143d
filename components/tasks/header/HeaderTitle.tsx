import type { KeyboardEvent } from 'react';
import type { TaskPriority } from '#core/records/task.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { useOpenTask } from '../open/openTask.ts';
import { TaskTitleMentionsInput } from '../title/TaskTitleMentionsInput.tsx';
import { takeOutPick } from '../title/titleMarkup.ts';
import { useHeaderPeople } from './useHeaderPeople.ts';
import { useTypedText } from './useTypedText.ts';

const HINT = "Mention people using '@', select priority using '!' select tag using '['";

/** Longer ones may break anywhere: in Thai or Hindi, a browser takes seconds to find where their lines may end. */
const LONG = 10_000;

interface HeaderTitleProps {
  readonly className: string;
  readonly onProject: (id: string) => void;
}

/** The title of the open task. What is picked in it changes the task and leaves the text. */
export function HeaderTitle({ className, onProject }: HeaderTitleProps) {
  const { openTaskId, taskData, projectTags, handleAutoUpdateTask, handleAutoUpdateTags } = useOpenTask();
  const { mentionUsers, assign } = useHeaderPeople();
  const { text, isReadOnly, type, save } = useTypedText('title');

  const onPick =
    <Id extends string | number>(change: (id: Id, display: string) => unknown) =>
    (id: Id, display: string) => {
      type(takeOutPick(text, id, display));
      change(id, display);
    };
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.shiftKey || isComposing(event.nativeEvent)) return;
    event.preventDefault(); // a title is one line, however many it takes here
    if (!event.repeat) save();
  };

  return (
    <TaskTitleMentionsInput
      key={openTaskId}
      singleLine={false}
      className={`-mx-1.5 max-h-[30dvh] min-w-0 flex-1 overflow-y-auto rounded-[6px] px-1.5 outline-field focus-within:outline-2 focus-within:outline-primary-ink hover:outline ${text.length > LONG ? '[line-break:anywhere]' : ''} ${className}`}
      aria-label="Title"
      placeholder={HINT}
      value={text}
      readOnly={isReadOnly}
      users={mentionUsers}
      tags={projectTags}
      onChange={({ target }) => type(target.value)}
      onBlur={save}
      onKeyDown={onKeyDown}
      onAddUser={onPick((id: number, name) => assign({ id, name }))}
      onAddPriority={onPick((priority: TaskPriority) => handleAutoUpdateTask('priority', priority))}
      onAddTag={onPick((tag: number) => handleAutoUpdateTags([...new Set([...taskData.tags, tag])]))}
      onProject={onPick((id: string) => onProject(id))}
    />
  );
}
